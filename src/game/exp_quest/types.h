// What a quest for experience gives, for the client and the local server.
#pragma once
#include "core/require.h"

inline Value GetExpQuestAwards(int level) {  // levels outside all rows have those of the last one
  Value awards;
  for (const Value& row : Cfg("ExpQuestCfg")["randQuest"]) {
    awards = row["awards"];
    if (level >= row["leveList"][1].Int() && level <= row["leveList"][2].Int()) break;
  }
  return awards;
}
