// What lotteries hold on a day after a merge, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

// Of rows for so many merges, each with rows for its days, the first that has this day.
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
