/*
 * While the player has a cart, passes the cart, the automatic flag and the goal from the config to
 * Escort::LeadCart on every update of the scene.
 */
#include "feature.h"
#include "game/escort/api.h"
#include "game/escort_camp/api.h"
#include "game/scene/scene.h"

// Leads the role with its cart to the other end.
class EscortCampSceneLogic : public BaseSceneLogic {
  void OnUpdate() override {
    if (!EscortCamp::IsAccept()) return;
    // Comes before LeadCart, which thus gets the cleared flag in the same update.
    if (GuajiCtrl::Instance->IsPlayerOpting()) EscortCamp::SetAutoEscorting(false);
    const Value goal = Cfg("CrossDartActCfg"), at = goal["destPos"];
    const int x = int(at[1].Int()), y = int(at[2].Int());
    Escort::LeadCart(EscortCamp::carHandler(), EscortCamp::isAutoEscorting(),
                     {int(goal["destSceneId"].Int()), x, y, x, y, int(goal["descNpcID"].Int())});
  }
};
static const SceneRules<EscortCampSceneLogic> rules{SceneType::EscortCamp};
