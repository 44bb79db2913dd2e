// The festival, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/require.h"

constexpr int kMedalStars = 45;  // of all medals together

// Of the next blessing. `row` of blessingCfg gives the number, by the prizes won before.
inline Value GetBlessPrice(const Value& row, int won) {
  const Value prices = row["consumeList"];
  return {{"type", 0},
          {"id", Cfg("AnniversaryTreasureHuntCfg")["drawAwards"][1]["id"]},
          {"count", prices[std::min<int64_t>(won + 1, int64_t(prices.Count()))][1]["count"]}};
}

// Tiers of recharging. `day`: since the last merge, or since the server opened
inline Value GetFestivalTiers(int merges, int day) {
  for (const Value& row : Cfg("AnniversaryChargeCfg"))
    if (row["combineTimes"].Int() >= merges)
      for (const Value& until : row["dayAward"])
        if (until["day"].Int() >= day) return until["everyRecharge"];
  return Value::NewTable();
}
