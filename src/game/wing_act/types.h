// The tables of the wing event and its packs, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/growth.h"
#include "core/require.h"

inline Value WingCfg(const std::string& table) {
  return Cfg(Name("server/config/activity/ShenYiActCfg/" + table));
}

// `server_day`: since the last merge, if there was one; `event_day`: from 1. After the last listed day that one stays.
inline Value GetWingPacks(int merges, int server_day, int event_day) {
  const Value rows = WingCfg("ShenYiActFlashSaleCfg")["allGift"], row = CombineRow(rows, merges),
              list = (row ? row : rows[1])["giftList"];
  Value days = list[1]["allDay"];
  for (const Value& until : list)
    if (until["openDay"].Int() >= server_day) {
      days = until["allDay"];
      break;
    }
  return days[std::min(int64_t(event_day), int64_t(days.Count()))]["shopLists"];
}
