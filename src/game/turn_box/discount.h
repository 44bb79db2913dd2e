// Discounts for the turns of boxes with a wheel.
#pragma once
#include <cmath>

#include "core/growth.h"
#include "core/require.h"

// The price in tenths, by merges of the server; 10: no discount, as with 0 in the tables. If both events run, the second one counts.
inline double GetTurnBoxDiscount(bool is_new_year, bool is_labour_day, int merges) {
  constexpr double kAll = 10;
  const auto find = [merges](const char* table, double usual) {
    return CombineRow(GlobalTable(table)["AllList"], merges)["discount"].Num(usual);
  };
  double discount = is_new_year ? find("TigerYearStrollBoxDiscountCfg", 0) : 0;
  if (is_labour_day) discount = find("WuyiStrollBoxDiscountCfg", discount);
  return discount ? discount : kAll;
}
inline int64_t GetTurnBoxPrice(int64_t price, double discount) {
  constexpr double kInexact = 1e-6;  // 100 × 8.8 is a little more than 880
  return int64_t(std::ceil(double(price) * discount / 10 - kInexact));
}
