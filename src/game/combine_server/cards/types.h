// Tables of the carnival, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

inline Value GetBalloonDay(int merges, int merged_days) {  // {libs, show}
  const Value cfg = Cfg("HongYunQiQiuCfg"), days = CombineRow(cfg["awards"], merges)["everyDayAwards"],
              today = days[merged_days - cfg["combineDayOpen"].Int() + 1];
  return today ? today : days[1];
}

inline Value GetBallCost(const Value& set) {  // one of each dragon ball
  Value cost = Value::NewTable();
  for (const Value& ball : set["consumes"]) cost.Push({{"type", 0}, {"id", ball["id"]}, {"count", 1}});
  return cost;
}
