// The panel in the wilds: lists the bosses of the scene, and leads the role to them.
#include "core/config_manager.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"
#include "game/boss/api.h"
#include "game/boss/hang_up/guaji_cc.h"
#include "game/boss/wild/commands.h"
#include "game/boss/wild/types.h"
#include "game/dig/api.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/mainui/api.h"
#include "game/misc/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "net/common_reader.h"
#include "ui/busy.h"
#include "ui/handlers.h"
#include "ui/window/scene_opt_view.h"

class MainUiWildTargetCC : public BaseProtocol {
  SINGLETON(MainUiWildTargetCC)
  void RegisterAllProtocols() override {
    RegisterProtocol(WildBossCmd::kHere, [this](int scene_id, int64_t bits) {
      scene_ = scene_id;
      alive_ = uint32_t(bits);
      FlushOpenByDef("MainuiWildTarget");
    });
  }

  static Value GetScene(int scene_id) {
    for (const Value& land : Cfg("WildBossCfg")["AllLand"])
      for (const Value& row : land["allScence"])
        if (row["nSceneId"].Int() == scene_id) return row;
    return {};
  }
  static bool IsWildScene(int scene_id) { return bool(GetScene(scene_id)); }

  // The server doesn't send respawn times.
  Value GetBosses(int scene_id) const {
    constexpr double kLater = 1e6;
    Value bosses = Value::NewTable();
    int place = 0;
    for (const Value& row : WildBosses::Of(GetScene(scene_id))) {
      const bool is_there = scene_ == scene_id && alive_ >> place++ & 1;
      bosses.Push({{"nBossId", row["nBossId"]},
                   {"freshPos", row["freshPos"]},
                   {"endTime", is_there ? 0 : GetServerTime() + kLater},
                   {"rests", "未刷新"}});
    }
    return bosses;
  }

 private:
  int scene_ = 0;
  uint32_t alive_ = 0;  // living bosses of that scene, a bit each
};
static const HandlerOf<class BossCtrl, MainUiWildTargetCC> target;
PROVIDE(Mainui::IsWildScene, MainUiWildTargetCC::IsWildScene);

// Walks to the nearest living boss with that monster id, or to any.
static bool GoToWildBoss(int monster_id) {
  const SceneApi::Place here = SceneApi::GetMainRolePlace();
  Value nearest;
  double least = HUGE_VAL;
  for (const Value& boss : MainUiWildTargetCC::Instance->GetBosses(SceneApi::GetSceneId())) {
    const Value at = boss["freshPos"];
    const double distance = std::hypot(at[1].Num() - here.x, at[2].Num() - here.y);
    const bool is_wanted = !monster_id || boss["nBossId"] == monster_id;
    if (!is_wanted || boss["endTime"].Num() > 0 || distance >= least) continue;
    least = distance;
    nearest = boss;
  }
  if (!nearest) return false;
  const Value at = nearest["freshPos"];
  GuajiCtrl::Instance->MoveToSceneMonster(0, int(at[1].Int()), int(at[2].Int()),
                                          int(nearest["nBossId"].Int()), Quest::GetBossQuest());
  return true;
}
PROVIDE(Boss::GoToWildBoss, GoToWildBoss);

class MainuiWildTarget : public SceneOptBaseView {
  void Init() override {
    view_pos = {390, 284};  // beside the quest list, which stays visible
    SceneOptBaseView::Init();
  }
  bool NeedHide(int scene_id, SceneType, int) override { return !MainUiWildTargetCC::IsWildScene(scene_id); }
  void InitSkin() override {
    config_tab = {{"boss_wild_skin", 3}};
    needs_data = true;
  }
  void LoadCallBack(int, int) override { Click("btnFind", ON(FindBoss)); }
  void OnFlush(const Value& t, int) override {
    if (t["scene"]) scene_ = int(t["scene"]["id"].Int());
    N("labTitle").SetText(ConfigManager::Instance->GetSceneConfig(scene_)["name"]);
    FlushList();
  }
  // Leads to the quest's boss, else to the nearest one of the list, else to a rare monster.
  void FindBoss() {
    N("btnFind").AddClickGuide(false);
    const auto quest = GetQuest();
    if (!(quest && GoToWildBoss(quest->targets.front().id)) && !GoToWildBoss(0)) Misc::SendFindMonster(true);
  }
  void UpdateTime() override { LeadOn(); }
  // An idle role goes on to the next boss. If it can't, but a quest needs one, a hand points at the button.
  void LeadOn() {
    const RoleData& role = *RoleData::Instance;
    const auto quest = GetQuest();
    const int foe = GetFoe(), prey = foe || !quest ? foe : int(quest->targets.front().id);
    const bool is_free = IsFree() && !Dig::GetOffered() && !Quest::IsAboutToMove(),
               is_well = role.GetHp() * 2 > role.GetMaxHp(),
               goes_on = is_free && is_well && !Guaji::IsSteered() && !IsInWindow() && GoToWildBoss(prey);
    N("btnFind").AddClickGuide(quest && is_free && !goes_on && GuajiCtrl::Instance->IsNotInAuto());
  }
  // The role is idle, or in auto-battle without a certain target.
  static bool IsFree() {
    constexpr double kMoment = 1;
    const bool steps_on = !Engine::Get<Presses>().IsIdle();
    const GuajiCtrl& guaji = *GuajiCtrl::Instance;
    return (guaji.HasStood(kMoment) && !steps_on) ||
           (guaji.IsInAuto() && !guaji.GetPrey() && !guaji.IsQuesting() && !guaji.IsCollecting() &&
            !guaji.IsBesideQuest());
  }
  // The boss that it fights in auto-battle. With an order for that boss the role also stays by its corpse.
  static int GetFoe() {
    const auto* foe = dynamic_cast<const Monster*>(GuajiCtrl::Instance->GetTargetObj());
    return foe && foe->IsBoss() && GuajiCtrl::Instance->IsInAuto() ? foe->GetMonsterId() : 0;
  }
  static std::shared_ptr<TaskInfo> GetQuest() {
    return Quest::GetBossQuest() ? Quest::GetFirstMainQuest().As<TaskInfo>() : nullptr;
  }
  Value GetBossList() override { return MainUiWildTargetCC::Instance->GetBosses(scene_); }

  int scene_ = 0;
};
VIEW("MainuiWildTarget", MainuiWildTarget);
static void ShowWildTarget() {
  if (BossGuaJiCC::Instance->IsHanging()) return;  // BossVIPGuaJi covers the screen
  Feature::OpenFlushByDef("MainuiWildTarget", 0, "scene", {{"id", SceneApi::GetSceneId()}});
}
PROVIDE(Mainui::ShowWildTarget, ShowWildTarget);
