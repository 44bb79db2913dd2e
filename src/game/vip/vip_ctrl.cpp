#include "game/vip/vip_cc.h"

class VipCtrl : public BaseController {
  SINGLETON(VipCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<VipCC>();
    cc2 = New<Vip2CC>();
    RegistRemind("VipFreeGift", {"VipView", "VipTabbar"}, {}, [this] { return cc->GetFreeGiftRemind(); });
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
      vipLv = VipCC::GetLevel();
      cc->SentVipInfoReq();
    });
    OnRoleAttr({OBJ_ATTR::ACTOR_VIP_GRADE}, ON(OnLevel));
  }

 private:
  void OnLevel() {
    constexpr int kLevelUp = 33;
    const int level = VipCC::GetLevel();
    if (std::exchange(vipLv, level) < level) PlayEffectOnceNew(kLevelUp);
    DoRemind("VipFreeGift");
    DoRemindDelayTime("GodEquipPrivilege");
  }

  int vipLv = 0;
  Own<VipCC> cc;
  Own<Vip2CC> cc2;
};
