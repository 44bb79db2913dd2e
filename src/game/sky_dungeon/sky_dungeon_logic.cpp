/*
 * Runs the automatic fight in the sky dungeon and asks the player how to go on after a victory.
 * The layer noted on entering is compared with the current progress on each update.
 */
#include "feature.h"
#include "game/dungeon/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/sky_dungeon/api.h"

// After each victory offers the next layer, or the exit after the last one.
class SkyDungeonFBLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    GuaJiOnceSceneLogic::Enter(old_type, new_type);
    layer_ = SkyDungeon::currLv();
    // Help may begin without a new Enter, so the steps start over here.
    Bind(SkyDungeon::EventHelp, [this] { step_ = Step::Ready; });
  }

 private:
  void OnUpdate() override {
    GuaJiOnceSceneLogic::OnUpdate();
    // A helper's own progress stays the same, so it isn't asked. The dialog also waits until
    // nothing is left to pick up.
    const bool is_cleared = SkyDungeon::currLv() != layer_ && (step_ == Step::Pickup || step_ == Step::Stop);
    if (!is_cleared || SceneApi::CanPickFallItem() || !IsTimeToAsk(3)) return;
    auto leave = [this] { FubenMulti::SendExitReq(GetFubenId()); };
    if (SkyDungeon::HasNext())
      ShowCommon(
          alert_, L("Dungeon.NextLayer"), [] { SkyDungeon::SendChallenge(); }, {}, "", L("Dungeon.Out"),
          leave);
    else
      ShowCommon(alert_, L("Dungeon.Leave"), leave, {}, L("Dungeon.Out"), L("Dungeon.Stay"));
  }
  int layer_ = 0;  // cleared on entering
};
static const SceneRules<SkyDungeonFBLogic> rules{{FubenID::SkyDungeon}};
