#include "feature.h"
#include "game/dungeon/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/sky_dungeon/api.h"

// Offers the next layer after each victory.
class SkyDungeonFBLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

  void Enter(SceneType old_type, SceneType new_type) override {
    GuaJiOnceSceneLogic::Enter(old_type, new_type);
    layer_ = SkyDungeon::currLv();
    Bind(SkyDungeon::EventHelp, [this] { step_ = Step::Ready; });
  }

 private:
  void OnUpdate() override {
    GuaJiOnceSceneLogic::OnUpdate();
    const bool is_cleared = SkyDungeon::currLv() != layer_ && (step_ == Step::Pickup || step_ == Step::Stop);
    if (!is_cleared || !SkyDungeon::HasNext() || SceneApi::CanPickFallItem() || !IsTimeToAsk(3)) return;
    ShowCommon(
        alert_, L("Dungeon.NextLayer"), [] { SkyDungeon::SendChallenge(); }, {}, "", L("Dungeon.Out"),
        [this] { FubenMulti::SendExitReq(GetFubenId()); });
  }
  int layer_ = 0;  // cleared on entering
};
static const SceneRules<SkyDungeonFBLogic> rules{{FubenID::SkyDungeon}};
