// Discounts for the turns of boxes with a wheel.
#pragma once
#include "core/growth.h"
#include "core/require.h"

// The price in tenths, by merges of the server; 10: no discount. If both events run, the second one counts.
inline int64_t GetTurnBoxDiscount(bool is_new_year, bool is_labour_day, int merges) {
  constexpr int64_t kAll = 10;
  const auto find = [merges](const char* table, int64_t usual) {
    return CombineRow(Cfg(table)["AllList"], merges)["discount"].Int(usual);
  };
  const int64_t first = is_new_year ? find("TigerYearStrollBoxDiscountCfg", kAll) : kAll;
  return is_labour_day ? find("WuyiStrollBoxDiscountCfg", first) : first;
}
inline int64_t GetTurnBoxPrice(int64_t price, int64_t discount) { return (price * discount + 9) / 10; }
