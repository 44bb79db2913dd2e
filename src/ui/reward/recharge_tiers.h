// Awards for recharging, each for a higher amount. Describes the common part of such offers:
//
//   Offer::Config config = RechargeTiers{.rows = &GetCfg,
//                                        .need = "nDrawZs",
//                                        .paid = &Chongzhi::GetTodayCharge,
//                                        .has = [this](int row) { return flags[row]; },
//                                        .get = [this](int row) { SendProto(kClaim, row); }}.Describe();
//   config.views = {"Back#Rebate"};
#pragma once
#include "ui/reward/offer.h"

struct RechargeTiers {
  std::function<Value()> rows;
  const char* need;                  // field with the diamonds that a tier needs
  std::function<int64_t()> paid;     // diamonds so far, or today
  std::function<bool(int row)> has;  // it was claimed
  std::function<void(int row)> get;
  Offer::Config Describe() const;

  // Hides the highest tier until the fourth is claimed. Each row left has its number as `index`.
  static Value HideRichest(const Value& tiers, const char* need, bool has_fourth);
};
