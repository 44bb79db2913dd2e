#include "feature.h"
#include "game/escort/api.h"
#include "game/escort_camp/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/busy.h"

// Leads the role to the NPC with the carts, and then with its cart to the other end.
class EscortCampSceneLogic : public BaseSceneLogic {
  void Enter(SceneType old_type, SceneType new_type) override {
    BaseSceneLogic::Enter(old_type, new_type);
    is_led_ = SceneApi::GetSceneId() != Cfg("CrossDartActCfg")["nSceneId"].Int();
  }
  // Only once: a player who has closed the NPC's window knows the way.
  void LeadToCarts() {
    constexpr double kIdleTime = 2;
    if (is_led_ || !GuajiCtrl::Instance->HasStood(kIdleTime) || Guaji::IsSteered() || IsBusy()) return;
    is_led_ = true;
    GlobalFunc::GoToFirstNpc();
  }
  void OnUpdate() override {
    if (!EscortCamp::IsAccept()) return LeadToCarts();
    if (GuajiCtrl::Instance->IsPlayerOpting()) EscortCamp::SetAutoEscorting(false);
    const Value goal = Cfg("CrossDartActCfg"), at = goal["destPos"];
    const int x = int(at[1].Int()), y = int(at[2].Int());
    Escort::LeadCart(EscortCamp::carHandler(), EscortCamp::isAutoEscorting(),
                     {int(goal["destSceneId"].Int()), x, y, x, y, int(goal["descNpcID"].Int())});
  }
  bool is_led_ = false;
};
static const SceneRules<EscortCampSceneLogic> rules{SceneType::EscortCamp};
