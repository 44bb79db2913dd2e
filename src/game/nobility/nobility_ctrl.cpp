/*
 * Creates `NobilityCC` and keeps its reminder, which lights for an unclaimed award or an
 * affordable next tier.
 */
#include "game/nobility/nobility_cc.h"

class NobilityCtrl : public BaseController {
  SINGLETON(NobilityCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<NobilityCC>();
    RegistRemind("NobilityRemind", "Nobility#Baron", ON(CheckNobilityRemind), "CondId602");
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND}, [this] { DoRemindDelayTime("NobilityRemind"); });
  }

 private:
  bool CheckNobilityRemind() {
    for (int tier = 1; tier <= cc_->GetLevel(); ++tier)
      if (cc_->CanClaim(tier)) return true;
    // False at the top, where the selected tier is already owned.
    return cc_->CanBuy(cc_->GetCurrentSelect());
  }

  Own<NobilityCC> cc_;
};
MODULE(NobilityCtrl);
