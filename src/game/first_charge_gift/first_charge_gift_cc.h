// Gifts for the first recharges. Of the two offers only one runs at a time: tiers by what was paid in all, or, once the server opens that,
// one gift a day after enough payment.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "ui/reward/offer.h"

class FirstChargeGiftCC : public BaseProtocol {
  SINGLETON(FirstChargeGiftCC)
  void Init() override;
  static Value GetFirstChargeCfg() { return Cfg("ActivityGiftConfig")["firstAwards"]; }
  REWARD_STATE GetState(int tier) const;
  bool FinishCharge(int tier = 1) const;
  double GetLeftTime() const { return leftTime_; }
  Offer* GetOffer() const { return tiers_.get(); }

 private:
  void RegisterAllProtocols() override;
  List<int> stateList_;  // 1: claimed
  double leftTime_ = 0;  // when the offer ends, by the server's clock; 0: no end is set
  Own<Offer> tiers_;
};

class FirstChargeGift2CC : public BaseProtocol {
  SINGLETON(FirstChargeGift2CC)
  void Init() override;
  static Value GetFirstChargeCfg() { return Cfg("ActivityGiftConfig")["awardLists"]; }
  static int64_t GetNeedCharge() { return Cfg("ActivityGiftConfig")["needDrawZs"].Int(); }
  bool IsOpen() const { return flag_; }
  bool CanUse() const;
  REWARD_STATE GetState(int number) const;
  bool FinishCharge() const { return OtherData::Instance->GetTotalChargedDiamond() >= GetNeedCharge(); }
  int GetShowIndex() const { return std::clamp(day_, 1, std::max(int(GetFirstChargeCfg().Count()), 1)); }
  Offer* GetOffer() const { return days_.get(); }

 private:
  void RegisterAllProtocols() override;
  bool flag_ = false;     // true: opened by the server
  int day_ = 0;           // day of the next gift
  bool dayFlag_ = false;  // its gift was claimed
  Own<Offer> days_;
};
