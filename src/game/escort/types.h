// What escorts of all kinds share.
#pragma once
#include "core/common_const.h"
#include "core/status.h"
#include "core/value.h"

// What it costs to hire a cart; client and local server reckon alike. The kind of money follows from the tier, from 1. Old hands pay the
// third with diamonds that aren't bound.
inline Value GetCartPrice(const Value& row, int tier, int level) {
  using namespace tagAwardType;
  const int money = tier == 1                          ? qatBindCoin
                    : tier == 2                        ? qatBindGold
                    : level <= int(row["hsLev"].Int()) ? qatBindZS
                                                       : qatZS;
  return {{"type", money}, {"count", row["needValue"]}};
}

// Two quick touches, and the player leads in place of the cart.
class DoubleTouch {
 public:
  bool IsSecond() {
    constexpr double kQuick = 0.2;
    return Status::NowTime - std::exchange(last_, Status::NowTime) <= kQuick;
  }

 private:
  double last_ = -1;
};
