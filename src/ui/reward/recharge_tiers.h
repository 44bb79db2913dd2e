// Awards for recharging, each for more than the one before: what the rows of such an offer have in common.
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
  const char* need;                  // their field with the diamonds that a tier takes
  std::function<int64_t()> paid;     // diamonds so far, or today
  std::function<bool(int row)> has;  // it was claimed
  std::function<void(int row)> get;
  Offer::Config Describe() const;

  // The richest tier is a surprise for those who have claimed the fourth. Each row that is left has its number as `index`.
  static Value HideRichest(const Value& tiers, const char* need, bool has_fourth);
};
