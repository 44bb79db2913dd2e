// Awards for recharging: for today's amount, for the first recharges, and for the number of days with a recharge.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "game/charge/commands.h"
#include "ui/reward/offer.h"
#include "ui/reward/recharge_days.h"

class ChargeCC : public BaseProtocol {
  SINGLETON(ChargeCC)
  void Init() override;
  void SendFirstChargeInfoReq() { SendProto(ChargeCmd::kAskFirst); }
  void SendChargeEveryDayInfoReq() { SendProto(ChargeCmd::kAskToday); }

  static Value GetDayCfg();  // today's tiers {index, money, awards} for this channel
  static Value GetFirstDrawCfg() { return Cfg("ActivityGiftConfig")["firstDrawGift"]; }
  REWARD_STATE GetRewardState(const Value& tier) const;
  bool HasSuccessionAward() const;
  bool CheckSuccessionDone() const;

 private:
  void RegisterAllProtocols() override;
  void OnDailyState(int64_t claimed, int64_t paid, int channel);
  void OnSuccession(const List<int>& states);
  void OnFirstState(int64_t bits);

  uint32_t receive_state_ = 0;  // claimed tiers of today, as bits by their index
  int charge_day_ = 0;
  List<int> successionList_;  // whether the award of a counted day was claimed
  List<REWARD_STATE> first_charge_state_list_;
  Own<Offer> daily_, first_;
};

// For each grade of a recharge, awards for the days on which it was reached.
class ChargeSuccessionCC : public BaseProtocol {
  SINGLETON(ChargeSuccessionCC)
  void Init() override;
  void SendReceive(int grade, int day) { SendProto(ChargeDaysCmd::kClaim, grade, day); }
  Value GetTypeCfg(int grade) const;

 private:
  void RegisterAllProtocols() override;
  struct Vo : RechargeDays::Counted {
    int index = 1;  // the variant of the table
  };
  void OnInfo(const List<ChargeDaysCmd::Grade>& grades);
  void OnReceived(int grade, int day);
  List<Vo> list_;
  Own<RechargeDays> days_;
};
