// What the ice palace brings, as client and local server know it.
#pragma once
#include "core/require.h"
#include "core/time_util.h"

inline Value GetPalaceCfg() { return Cfg("CrossIcePalaceActCfg"); }

// The awards of that day, of the first group that still serves for so many merges and days since the last one.
inline Value GetPalaceAwards(int merges, int merged_days, double now) {
  const int weekday = TimeUtil::GetCalendar(now).wday % 7;  // Sunday is 0
  for (const Value& group : GetPalaceCfg()["allAwards"]) {
    if (std::pair(merges, merged_days) >
        std::pair(int(group["combinTimes"].Int()), int(group["combinDay"].Int())))
      continue;
    for (const Value& row : group["list"])
      for (const Value& day : row["limitDay"])
        if (day == weekday) return row;
  }
  return {};
}
