// A crowd in a scene: 300 players run about in view, each with weapon, wings, circles, title, names and HP,
// moved by the server's messages. And a battle: 40 of them fight 60 monsters.
#include <benchmark/benchmark.h>

#include <ctime>
#include <random>

#include "benches/limit.h"
#include "boot/display.h"
#include "core/global_events.h"
#include "core/process.h"
#include "core/runner.h"
#include "core/status.h"
#include "engine/app/app.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/render/renderer.h"
#include "engine/scene/scheduler.h"
#include "game/cross_match/race/auto_pk_manager.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "tests/net/fake_net.h"
#include "tests/scene_people.h"

namespace {

constexpr int kPlayers = 300;
// A step takes 15 frames, so 300 players send about 20 moves per frame.
constexpr double kFrame = 1 / 60.0, kStep = 0.25;  // seconds

double CpuTime() {
  timespec now;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

// Everything that happens reaches the game as messages through FakeNet, and Frame then lets the
// game work on them. Derived classes change what happens by overriding Happen or adding modules.
class Crowd {
 public:
  Crowd() {
    SetUpDisplay();
    // The modules are made in the order of this list, and names that Module::Find doesn't know are
    // left out.
    for (const char* name :
         {"Runner",        "EventSystem",   "TimerQuest",    "NodeCleaner",   "CountDown",
          "ConfigManager", "GameNet",       "AudioManager",  "FpsSampleUtil", "StepPool",
          "ResManager",    "RenderUnit",    "GameMapHelper", "GameVoManager", "ViewManager",
          "GameCondMgr",   "RemindManager", "ItemData",      "RoleCtrl",      "MapLoading",
          "FightCtrl",     "GuajiCtrl",     "Scene",         "CommonCtrl",    "SkillCtrl"})
      if (auto make = Module::Find(name)) modules_.push_back(make());
    // The main role's data arrives before the first scene does.
    SCCreateMainRole own;
    own.obj_id = 1;
    own.attr.Set(OBJ_ATTR::CREATURE_HP_L, 100);
    net_.Recv(own);
    Enter(1);
  }
  // Modules go one by one from the last to the first, which the vector's own destructor wouldn't
  // promise. The engine is a member and still exists while the deleted objects are freed.
  virtual ~Crowd() {
    while (!modules_.empty()) modules_.pop_back();
    Object::FreeDeleted();
    SetLogSink(old_sink_);
  }

  // Freeing is part of the call, so a benchmark of entering a scene also pays for what the old one
  // leaves.
  void Enter(int scene_id) {
    net_.Recv(ScenePeople::ChangeScene(scene_id, 100, 96));
    Object::FreeDeleted();
  }

  // Players get the ids from 1000 on, which Step relies on. Their first steps are spread over one
  // kStep, so that they don't all move in the same frame: number 150 of 300 starts 0.125 s after
  // number 0.
  void AddPlayers(int count = kPlayers) {
    using enum OBJ_ATTR::Key;
    players_.resize(size_t(count));
    for (int i = 0; i < count; ++i) {
      players_[size_t(i)] = {{90 + int(random_() % 20), 88 + int(random_() % 16)},
                             Status::NowTime + kStep * i / count};
      const Tile at = players_[size_t(i)].at;
      net_.Recv(ScenePeople::Role(1000 + i, at.x, at.y,
                                  {{ENTITY_MODEL_ID, 1 + i % 4},
                                   {CREATURE_MOVE_SPEED, kStep * 1000 - 20},
                                   {ACTOR_SEX, i % 2},
                                   {ACTOR_WEAPON_APPEARANCE, 1 + i % 3},
                                   {ACTOR_WING_APPEARANCE, 1 + i % 3},
                                   {ACTOR_ZHENFA_APPEARANCE, 1},
                                   {ACTOR_HOOP_APPEARANCE, 1},
                                   {ACTOR_CURRENT_HEAD_TITLE, 1}},
                                  "s1.玩家" + std::to_string(i) + "\\风云会"));
    }
  }

  // Without hiding players for the frame rate.
  void ShowAll() { Object::Fire(SceneEventType::SCENE_FPS_SHIELD, false); }

  // Runs a frame without drawing; returns its seconds.
  double Frame() {
    const double begin = CpuTime();
    // Messages come first, so their effects are part of the same frame's updates, and objects
    // deleted by any of these steps are freed before the time is taken.
    Happen();
    engine_.RunPosted();
    Runner::Instance->Update(NOW_TIME += kFrame, kFrame);
    Engine::Get<Scheduler>().Update(kFrame);
    Engine::Get<Animations>().Update(kFrame);
    Object::FreeDeleted();
    return CpuTime() - begin;
  }

 protected:
  virtual void Happen() {
    for (int i = 0; i < int(players_.size()); ++i)
      if (Status::NowTime >= players_[size_t(i)].next_step) Step(i);
  }
  void Step(int number) {
    auto& [at, next_step] = players_[size_t(number)];
    // Adding to the planned time, not to the current one, keeps four steps per second even if a
    // frame comes a little late.
    next_step += kStep;
    // Each coordinate changes by -1, 0 or 1 and stays within the bounds: from x = 112, a step of 1
    // ends at 112 again.
    at = {std::clamp(at.x + int(random_() % 3) - 1, 88, 112),
          std::clamp(at.y + int(random_() % 3) - 1, 86, 106)};
    net_.Recv(ScenePeople::Move(1000 + number, at.x, at.y));
  }

  struct Player {
    Tile at;
    double next_step = 1e9;
  };
  // The order of these members matters: the log is silent before the engine starts, and the engine
  // exists before the net and the modules.
  LogSink old_sink_ = SetLogSink([](const std::string&, bool) {});
  Engine engine_{{.package_path = MERGED_DATA, .gpu = false, .sound = false}};
  FakeNet& net_ = FakeNet::Provide();
  std::vector<Own<Object>> modules_;
  std::vector<Player> players_;
  // With a fixed seed, each run gets the same crowd and the same steps.
  std::mt19937 random_{1};
};

// All fighters use skills as fast as players do. Each hit shows a number, an effect and less HP, and now and then a fighter takes a step.
class Battle : public Crowd {
 public:
  static constexpr int kFighters = 40, kMonsters = 60;
  static constexpr double kPause = 0.8;
  Battle() {
    using enum OBJ_ATTR::Key;
    AddPlayers(kFighters);
    for (int i = 0; i < kMonsters; ++i)
      net_.Recv(ScenePeople::Creature(
          EntityType::Monster, 2000 + i, 90 + int(random_() % 20), 88 + int(random_() % 16),
          {{ENTITY_MODEL_ID, 1 + i % 4}, {CREATURE_HP_L, 1e6}, {CREATURE_MAX_HP_L, 1e6}}));
    // First strikes are spread over one pause, number 50 striking after 0.4 s. The 100 is the sum
    // of fighters and monsters.
    for (int i = 0; i < kFighters + kMonsters; ++i)
      next_strike_[size_t(i)] = Status::NowTime + kPause * i / 100;
  }

 private:
  // Numbers 0 to 39 are players with ids 1000 to 1039, and 40 to 99 are monsters with ids 2000 to
  // 2059, as the constructor made them.
  static int64_t IdOf(int number) { return number < kFighters ? 1000 + number : 2000 + number - kFighters; }

  // Replaces the steps of Crowd: a fighter moves only after a strike of its own, in one of four
  // cases, and next_step plays no part. A hundred who strike every 0.8 s make about two strikes
  // per frame.
  void Happen() override {
    for (int i = 0; i < kFighters + kMonsters; ++i) {
      double& next = next_strike_[size_t(i)];
      if (Status::NowTime < next) continue;
      next += kPause;
      // The foe is always from the other side: 40 to 99 for a player, 0 to 39 for a monster.
      const int foe = i < kFighters ? kFighters + int(random_() % kMonsters) : int(random_() % kFighters);
      Strike(IdOf(i), IdOf(foe));
      if (i < kFighters && random_() % 4 == 0) Step(i);
    }
    // The main role strikes on its own clock, from the first frame on. Its skill is started
    // locally, and the message with the damage follows at once, as if the server had answered.
    if (Status::NowTime < own_strike_) return;
    own_strike_ = Status::NowTime + kPause;
    const int64_t foe = IdOf(kFighters + int(random_() % kMonsters));
    Scene::Instance->GetMainRole()->PerformSkill(0, foe, {100, 96});
    SCAttackOutput output;
    output.target_id = foe;
    output.value = 12345;
    net_.Recv(output);
  }

  void Strike(int64_t who, int64_t foe) {
    // The messages of a strike may differ in type, so the lambda is generic and hands each to the
    // net.
    ScenePeople::Strike([&](const auto& msg) { net_.Recv(msg); }, who, foe, random_);
  }

  std::array<double, kFighters + kMonsters> next_strike_{};
  double own_strike_ = 0;
};

void Measure(benchmark::State& state, Crowd& crowd) {
  crowd.ShowAll();
  App& app = Engine::Get<App>();
  // One second of play goes by first, so that the work of appearing doesn't count as the longest
  // frame.
  for (int i = 0; i < 60; ++i) crowd.Frame();
  double longest = 0, drawn = 0;
  for (auto _ : state) {
    longest = std::max(longest, crowd.Frame());
    // Building the draw calls is timed by hand while the benchmark's clock stands, so it shows up
    // under "batching, ms" and not in the CPU time that the limits below refer to.
    state.PauseTiming();
    const double begin = CpuTime();
    app.RunFrame(0);
    drawn += CpuTime() - begin;
    state.ResumeTiming();
  }
  state.counters["longest, ms"] = longest * 1000;
  state.counters["batching, ms"] = drawn * 1000 / double(state.iterations());
  state.counters["quads"] = double(app.GetRenderer().GetVertices().size()) / 4;
  state.counters["draw calls"] = double(app.GetRenderer().GetBatches().size());
}

void RunningPlayers(benchmark::State& state) {
  Crowd crowd;
  crowd.AddPlayers();
  Measure(state, crowd);
}
BENCHMARK(RunningPlayers)->Unit(benchmark::kMillisecond)->Iterations(600);
static const Limit crowd("RunningPlayers", "CPU", 6);

void HundredWhoFight(benchmark::State& state) {
  Battle battle;
  Measure(state, battle);
  // The texts that are still there after the last frame, not all that were shown.
  state.counters["numbers"] =
      double(Engine::Get<GameScene>().getRenderGroup(GRQ_SCENE_OBJ_FIGHT_TEXT)->getChildren().size());
}
BENCHMARK(HundredWhoFight)->Unit(benchmark::kMillisecond)->Iterations(600);
static const Limit battle("HundredWhoFight", "CPU", 6);

// Thirty against thirty, from the frame in which they appear to the end.
void StagedFight(benchmark::State& state) {
  struct Staged : Crowd {
    Staged() {
      // These come after the modules of Crowd and so are destroyed before them. Both must exist,
      // as the result of Find is called directly.
      for (const char* name : {"AutoPKManager", "CrossMatchCtrl"}) modules_.push_back(Module::Find(name)());
    }
  } crowd;
  crowd.ShowAll();
  for (int i = 0; i < 60; ++i) crowd.Frame();
  double longest = 0;
  bool has_begun = false;
  for (auto _ : state) {
    const double begin = CpuTime();
    // True in the first round only. Frame measures just its own work, so the cost of the start is
    // added to it: 2 ms of staging and a frame of 3 ms count as 5 ms.
    if (!std::exchange(has_begun, true)) {
      CrossMatch3V3CC::Instance->StartPointRace(10);
      AutoPKManager::Instance->Start();
    }
    const double staged = CpuTime() - begin;
    longest = std::max(longest, staged + crowd.Frame());
  }
  state.counters["longest, ms"] = longest * 1000;
  const auto roles = Scene::Instance->GetRoleList();
  state.counters["roles"] = double(roles.size());
  state.counters["fallen"] = double(std::ranges::count_if(roles, &Role::IsRealDead));
}
BENCHMARK(StagedFight)->Unit(benchmark::kMillisecond)->Iterations(1200);
static const Limit staged("StagedFight", "longest, ms", 5);

// The frame that enters another scene, with its map, and the one in which all its players appear.
void EnterScene(benchmark::State& state) {
  Crowd crowd;
  int scene = 1;
  // Crowd has already entered scene 1, so this goes to 2, then 1, then 2, and each round really
  // changes the scene.
  for (auto _ : state) crowd.Enter(scene = 3 - scene);
}
BENCHMARK(EnterScene)->Unit(benchmark::kMillisecond);
static const Limit enter("EnterScene", "CPU", 20);

void PlayersArrive(benchmark::State& state) {
  Crowd crowd;
  for (auto _ : state) {
    crowd.AddPlayers();
    crowd.Frame();
    state.PauseTiming();
    // The same ids come again in the next round, so the scene is entered anew, off the clock,
    // before they do.
    crowd.Enter(1);
    state.ResumeTiming();
  }
}
BENCHMARK(PlayersArrive)->Unit(benchmark::kMillisecond);
static const Limit arrive("PlayersArrive", "CPU", 20);

}  // namespace
