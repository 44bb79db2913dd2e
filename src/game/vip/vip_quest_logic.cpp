#include "feature.h"
#include "game/cross_server/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "game/vip/api.h"

// In the god domain, reminds the player that the VIP quest for its bosses is finished.
class DominionSceneLogic : public GuaJiOnceSceneLogic {
 public:
  using GuaJiOnceSceneLogic::GuaJiOnceSceneLogic;

 private:
  void OnUpdate() override {
    constexpr int kDominionBoss = 20, kAskDelay = 62;  // seconds
    GuaJiOnceSceneLogic::OnUpdate();
    if (CrossServer::isCrossState() || SceneApi::CanPickFallItem() ||
        !VipApi::HasFinishedQuest(kDominionBoss))
      return;
    if (IsTimeToAsk(kAskDelay)) ShowJustSure(alert_, L("Dungeon.VipQuestDone"));
  }
};
static const SceneRules<DominionSceneLogic> rules{SceneType::GodDomain};
