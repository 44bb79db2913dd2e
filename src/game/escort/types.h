// What it costs to hire a cart; client and local server reckon alike.
#pragma once
#include "core/common_const.h"
#include "core/value.h"

// The kind of money follows from the tier, from 1. Old hands pay the third with diamonds that aren't bound.
inline Value GetCartPrice(const Value& row, int tier, int level) {
  using namespace tagAwardType;
  const int money = tier == 1                          ? qatBindCoin
                    : tier == 2                        ? qatBindGold
                    : level <= int(row["hsLev"].Int()) ? qatBindZS
                                                       : qatZS;
  return {{"type", money}, {"count", row["needValue"]}};
}
