// Melting what the role needs no longer: at the player's request, or by itself once the bag is nearly full.
#pragma once
#include "game/recycle/recycle_set_cc.h"
#include "game/setting/api.h"

class RecycleCC : public BaseProtocol {
  SINGLETON(RecycleCC)
  enum Operation { ByHand, Auto };
  void SendRecycleReq(Operation operation, const std::vector<Series>& items);

 protected:
  void RegisterAllProtocols() override;
};

class RecycleCtrl : public BaseController {
  SINGLETON(RecycleCtrl)
  void Init() override;

  static bool IsAuto() { return SettingApi::GetOneSysSetting(SETTING_TYPE::AUTO_RECYCLE); }
  static std::string GetAutoLack();  // why the player can't have it done by itself yet; "" when it can be
  void DelayCheck();                 // melts all that may be, if the bag is full enough

 private:
  void CheckSoon();
  static bool IsNearlyFull();

  Own<RecycleCC> cc_;
  Own<RecycleSetCC> set_cc_;
  int delay_check_timer_ = 0;
};
