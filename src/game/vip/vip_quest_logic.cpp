#include "feature.h"
#include "game/cross_server/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/vip/api.h"

// Who has done there what a VIP quest wanted is reminded to hand it in.
class DominionSceneLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

 private:
  void OnUpdate() override {
    constexpr int kDominionBoss = 20, kPatience = 62;  // seconds
    GuaJiOnceSceneLogic::OnUpdate();
    if (CrossServer::isCrossState() || SceneApi::CanPickFallItem() ||
        !VipApi::HasFinishedQuest(kDominionBoss))
      return;
    if (IsTimeToAsk(kPatience)) ShowJustSure(alert_, L("Dungeon.VipQuestDone"));
  }
};
static const SceneRules<DominionSceneLogic> rules{SceneType::GodDomain};
