#include "game/nobility/nobility_cc.h"

class NobilityCtrl : public BaseController {
  SINGLETON(NobilityCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<NobilityCC>();
    RegistRemind("NobilityRemind", "Nobility#Baron", ON(CheckNobilityRemind), "CondId602");
    OnRoleAttr({OBJ_ATTR::ACTOR_DIAMOND}, [this] { DoRemindDelayTime("NobilityRemind"); });
  }

 private:
  bool CheckNobilityRemind() {
    for (int tier = 1; tier <= cc->GetLevel(); ++tier)
      if (cc->CanClaim(tier)) return true;
    return cc->CanBuy(cc->GetCurrentSelect());
  }

  Own<NobilityCC> cc;
};
