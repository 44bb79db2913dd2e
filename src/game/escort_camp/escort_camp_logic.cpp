#include "feature.h"
#include "game/escort/api.h"
#include "game/escort_camp/api.h"
#include "game/scene/scene.h"

// The player's cart must be kept in sight all the way to where it is awaited.
class EscortCampSceneLogic : public BaseSceneLogic {
  void OnUpdate() override {
    if (!EscortCamp::IsAccept()) return;
    if (GuajiCtrl::Instance->IsPlayerOpting()) EscortCamp::SetAutoEscorting(false);
    const Value goal = Cfg("CrossDartActCfg"), at = goal["destPos"];
    const int x = int(at[1].Int()), y = int(at[2].Int());
    Escort::LeadCart(EscortCamp::carHandler(), EscortCamp::isAutoEscorting(),
                     {int(goal["destSceneId"].Int()), x, y, x, y, int(goal["descNpcID"].Int())});
  }
};
static const SceneRules<EscortCampSceneLogic> rules{SceneType::EscortCamp};
