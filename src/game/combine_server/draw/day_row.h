// Prizes and prices of lotteries by merges and day, for the client and the local server.
#pragma once
#include "core/common_const.h"
#include "core/growth.h"
#include "core/require.h"

// `rows`: by merges, each with a list named `days`. Returns the first entry for the day; rows without one are skipped.
inline Value GetDayRow(const Value& rows, int merges, const char* days, int day) {
  for (const Value& row : rows)
    if (row["combinTimes"].Int() >= merges)
      for (const Value& one : row[days])
        if (one["nDay"].Int() == day) return one;
  return {};
}
// The lottery of numbers: {consume, buyAwards, luckyAwards}
inline Value GetNumberDay(int merges, int day) {
  const Value cfg = Cfg("YunGouDuoKuiCfg");
  return CombineRow(cfg["reward"], merges)["day"][day - cfg["openCombineDay"].Int() + 1];
}
inline Value GetNumberPrice(const Value& day) {  // always in diamonds
  return {{"type", tagAwardType::qatZS}, {"count", day["consume"][1]["count"]}};
}
