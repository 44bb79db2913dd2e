// Melts items that the role no longer needs: at the player's request, or by auto-recycling once the bag is
// nearly full.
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
  static std::string GetAutoLack();  // why the player can't switch auto-recycling; "": he can
  void DelayCheck();                 // melts all allowed items, if the bag is nearly full

 private:
  void CheckSoon();
  static bool IsNearlyFull();

  Own<RecycleCC> cc_;
  Own<RecycleSetCC> set_cc_;
  int delay_check_timer_ = 0;
};
