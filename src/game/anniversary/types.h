// The festival, for the client and the local server.
#pragma once
#include "core/require.h"

constexpr int kMedalStars = 45;  // of all medals together

// Tiers of recharging. `day`: since the last merge, or since the server opened
inline Value GetFestivalTiers(int merges, int day) {
  for (const Value& row : Cfg("AnniversaryChargeCfg"))
    if (row["combineTimes"].Int() >= merges)
      for (const Value& until : row["dayAward"])
        if (until["day"].Int() >= day) return until["everyRecharge"];
  return Value::NewTable();
}
