/*
 * Creates the VIP data classes, asks for the gifts once the role is known, and keeps the reminders
 * in step with the VIP level.
 */
#include "game/vip/vip_cc.h"

class VipCtrl : public BaseController {
  SINGLETON(VipCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<VipCC>();
    cc2_ = New<Vip2CC>();
    RegistRemind("VipFreeGift", {"VipView", "VipTabbar"}, {}, [this] { return cc_->GetFreeGiftRemind(); });
    Bind(LoginEventType::RECV_MAIN_ROLE_INFO, [this] {
      // Remembered at login, so that only a later rise plays the effect.
      vipLv_ = VipCC::GetLevel();
      cc_->SentVipInfoReq();
    });
    OnRoleAttr({OBJ_ATTR::ACTOR_VIP_GRADE}, ON(OnLevel));
  }

 private:
  void OnLevel() {
    constexpr int kLevelUp = 33;
    const int level = VipCC::GetLevel();
    // Stores the new level and compares the old one in one step; an equal or lower level plays
    // nothing.
    if (std::exchange(vipLv_, level) < level) PlayEffectOnceNew(kLevelUp);
    DoRemind("VipFreeGift");
    DoRemindDelayTime("GodEquipPrivilege");
  }

  int vipLv_ = 0;
  Own<VipCC> cc_;
  Own<Vip2CC> cc2_;
};
MODULE(VipCtrl);
