// Awards of the ice palace, for client and local server.
#pragma once
#include "core/require.h"
#include "core/time_util.h"

constexpr int kPalacePlaces = 6;  // that have awards; the last one's are for all further places, too
inline Value GetPalaceCfg() { return Cfg("CrossIcePalaceActCfg"); }

// The awards of the day, from the first valid group. A group is valid until day combinDay after combinTimes merges.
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
