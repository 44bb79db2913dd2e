// Memory and objects that a client gains while it plays on the local realm.
#include "benches/limit.h"
#include "benches/session.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/misc/api.h"
#include "game/quest/commands.h"
#include "game/role/role_data.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/feature.h"
#include "ui/runtime/game_cond_mgr.h"
#include "ui/view_manager.h"

namespace {

void HourInTheGame(benchmark::State& state) {
  for (auto _ : state) {
    Session session;
    // What is loaded or cached in the first five minutes is there before Measure, and so doesn't
    // count as growth.
    session.Play(300);
    session.Measure();
    session.Play(3600);
    session.Tell(state);
  }
}
BENCHMARK(HourInTheGame)->Unit(benchmark::kSecond)->Iterations(1);
static const Limit hour("HourInTheGame", "MB more", 0.4), hour_objects("HourInTheGame", "objects more", 0);

// Auto-battle in the valley. After a defeat the role revives in town and walks back.
class Battle : public Session {
 public:
  // Watch runs once for each second played, which is why its counts can be read as seconds. A
  // fraction is rounded up: 0.5 still plays a whole second.
  void Fight(double seconds) {
    for (; seconds > 0; --seconds) {
      Play(1);
      Watch();
    }
  }
  // Adds the counters of the battle to those of the session. They cover all calls of Fight, also
  // those before Measure.
  void Tell(benchmark::State& state) {
    state.counters["deaths"] = deaths_;
    state.counters["level"] = RoleData::Instance->GetRoleLevel();
    state.counters["longest rest, s"] = longest_rest_;
    Session::Tell(state);
  }

 private:
  void Watch() {
    const MainRole* role = Scene::Instance->GetMainRole();
    // A second without a main role is skipped: the rest neither grows nor starts again.
    if (!role) return;
    // A second counts as rest if neither the position nor the experience has changed since the
    // last look. A role that fights on one spot still gains experience with its kills, which sets
    // the rest back to 0.
    const auto sign = std::tuple(role->GetLogicPos().x, role->GetLogicPos().y, RoleData::Instance->GetExp());
    rest_ = std::exchange(last_sign_, sign) == sign ? rest_ + 1 : 0;
    longest_rest_ = std::max(longest_rest_, rest_);
    const bool is_dead = role->IsRealDead();
    // Counts only the step from alive to dead, so a role that lies dead for five looks adds one
    // death.
    if (is_dead && !std::exchange(was_dead_, is_dead)) ++deaths_;
    was_dead_ = is_dead;
    if (is_dead)
      Misc::SendFuhuo(REALIVE_TYPE::BACK_HOME);
    else if (GuajiCtrl::Instance->IsNotInAuto() && !GuajiCtrl::Instance->IsOnWay())
      Guaji::MoveToSceneMonster(2, 98, 24, 0);
  }

  std::tuple<int, int, int64_t> last_sign_;
  double rest_ = 0, longest_rest_ = 0, deaths_ = 0;
  bool was_dead_ = false;
};

void HourOfBattle(benchmark::State& state) {
  for (auto _ : state) {
    Battle battle;
    battle.Fight(600);
    battle.Measure();
    battle.Fight(3600);
    battle.Tell(state);
  }
}
BENCHMARK(HourOfBattle)->Unit(benchmark::kSecond)->Iterations(1);
// The limit on rest catches a battle that has stalled, which would otherwise pass with little
// growth.
static const Limit battle("HourOfBattle", "MB more", 1), battle_rest("HourOfBattle", "longest rest, s", 60);

void OpenEveryWindowAgain(benchmark::State& state) {
  for (auto _ : state) {
    Session session;
    GameCondMgr::Instance->IgnoreCond = true;
    // Closing some windows continues the main quest: the role would fight, and its loot would count as
    // growth.
    session.GetPlayer().Send(QuestCmd::kGivenUp, 1);
    std::vector<ViewDef*> windows = GetAllRoots();
    // Leaves out windows that are open already, which the loop would close, and those whose path
    // has no view class.
    std::erase_if(windows, [](ViewDef* def) { return def->open || !ViewClass::Has(def->mod_path); });
    // Four rounds warm up, from -4 to -1, and four are measured.
    for (int round = -4; round < 4; ++round) {  // the first rounds fill the caches
      if (round == 0) session.Measure();
      for (ViewDef* window : windows) {
        Feature::OpenViewByDef(window);
        session.Play(0.5, 1);
        Feature::CloseViewByDef(window);
      }
      // Each round, also the last one before Measure, thus ends with the tables of its windows
      // released, and the rounds compare like with like.
      session.Play(125);  // seconds: unused tables stay for 120
    }
    session.Tell(state);
    state.counters["windows"] = double(windows.size());
  }
}
BENCHMARK(OpenEveryWindowAgain)->Unit(benchmark::kSecond)->Iterations(1);
static const Limit windows("OpenEveryWindowAgain", "MB more", 0.2),
    windows_objects("OpenEveryWindowAgain", "objects more", 0);

}  // namespace
