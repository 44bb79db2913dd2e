#include "feature.h"
#include "game/escort/api.h"
#include "game/escort_camp/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "ui/busy.h"

// The player's cart must be kept in sight all the way to where it is awaited.
class EscortCampSceneLogic : public BaseSceneLogic {
  void Enter(SceneType old_type, SceneType new_type) override {
    BaseSceneLogic::Enter(old_type, new_type);
    is_led_ = SceneApi::GetSceneId() != Cfg("CrossDartActCfg")["nSceneId"].Int();
  }
  // To whoever has the carts; once, for who has closed his window knows the way.
  void LeadToCarts() {
    constexpr double kPatience = 2;
    if (is_led_ || !GuajiCtrl::Instance->HasStood(kPatience) || Guaji::IsSteered() || IsBusy()) return;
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
