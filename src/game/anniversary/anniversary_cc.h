// The festival of the server's anniversary: packs for money, bargains, a shop whose goods change, things to collect, and awards for
// recharging. Each is an offer, which its page finds by itself. The festival runs as long as the timed event Anniversary.
#pragma once
#include "core/list.h"
#include "feature.h"
#include "ui/reward/event_pages.h"
#include "ui/reward/recharge_days.h"

class AnniversaryCC : public BaseProtocol {
  SINGLETON(AnniversaryCC)
  void Init() override;

 private:
  void RegisterAllProtocols() override;
  Offer::Config GetPacks();
  Offer::Config GetBargains();
  GoodsShop::Config GetShop();
  Offer::Config GetCollection();
  Offer::Config GetDaily();
  Offer::Config GetStreaks();
  RechargeDays::Config GetLines();

  RewardMarks packs_marks_;
  List<int> bought_, left_, tier_days_;      // by bargain; by thing to collect; days by tier
  uint32_t daily_got_ = 0, streak_got_ = 0;  // tier i is bit i
  List<RechargeDays::Counted> lines_;
  Own<Offer> packs_, bargains_, collection_, daily_, streaks_;
  Own<GoodsShop> shop_;
  Own<RechargeDays> days_;
};
