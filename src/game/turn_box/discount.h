// Discounts for the turns of boxes with a wheel.
#pragma once
#include "core/growth.h"
#include "core/require.h"

// The price in tenths, by merges of the server; 10: no discount, as with 0 in the tables. If both events run, the second one counts.
inline int64_t GetTurnBoxDiscount(bool is_new_year, bool is_labour_day, int merges) {
  constexpr int64_t kAll = 10;
  const auto find = [merges](const char* table, int64_t usual) {
    return CombineRow(GlobalTable(table)["AllList"], merges)["discount"].Int(usual);
  };
  int64_t discount = is_new_year ? find("TigerYearStrollBoxDiscountCfg", 0) : 0;
  if (is_labour_day) discount = find("WuyiStrollBoxDiscountCfg", discount);
  return discount ? discount : kAll;
}
inline int64_t GetTurnBoxPrice(int64_t price, int64_t discount) { return (price * discount + 9) / 10; }
