#pragma once
#include "core/common_const.h"
#include "core/status.h"
#include "core/value.h"

// The price of a cart, for client and local server. The kind of money depends on the tier, from 1. Above level hsLev the third tier costs
// unbound diamonds.
inline Value GetCartPrice(const Value& row, int tier, int level) {
  using namespace tagAwardType;
  const int money = tier == 1                          ? qatBindCoin
                    : tier == 2                        ? qatBindGold
                    : level <= int(row["hsLev"].Int()) ? qatBindZS
                                                       : qatZS;
  return {{"type", money}, {"count", row["needValue"]}};
}

inline int GetAwardFactor(bool is_double) { return is_double ? 2 : 1; }

// Two quick touches end automatic leading, also of the camps' carts.
class DoubleTouch {
 public:
  bool IsSecond() {
    constexpr double kQuick = 0.2;
    return Status::NowTime - std::exchange(last_, Status::NowTime) <= kQuick;
  }

 private:
  double last_ = -1;
};
