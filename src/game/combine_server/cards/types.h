// Tables of the carnival, for the client and the local server.
#pragma once
#include "core/growth.h"
#include "core/require.h"

inline Value GetBalloonDay(int merges, int merged_days) {  // {libs, show}
  const Value cfg = Cfg("HongYunQiQiuCfg"), days = CombineRow(cfg["awards"], merges)["everyDayAwards"],
              today = days[merged_days - cfg["combineDayOpen"].Int() + 1];
  return today ? today : days[1];
}

// Prizes of the lucky cards: of the event's current day, if the server says how many are left, else of the day since the merge.
inline Value GetLuckPrizes(const Value& cfg, int merged_days, int days_left = 0) {
  const Value days = cfg["allDay"];
  const int64_t count = int64_t(days.Count());
  if (days_left > 0)
    return days[std::clamp<int64_t>(count - days_left + 1, 1, std::max<int64_t>(count, 1))]["awardLib"];
  for (const Value& day : days)
    if (day["nDay"].Int() == merged_days) return day["awardLib"];
  return days[1]["awardLib"];
}

// The rows of the appraisals for a day of their event. Rows of merges without this day are skipped.
struct AppraisalDay {
  Value merges, day;  // {showAwards}, {bigGifts}
};
inline AppraisalDay GetAppraisalDay(int merges, int today) {
  const Value rows = Cfg("XinYunJianBaoConfig")["combintTimesCfg"];
  for (const Value& row : rows)
    if (row["combineTimes"].Int() >= merges)
      for (const Value& day : row["everyDayCfg"])
        if (day["day"].Int() == today) return {row, day};
  return {rows[1], rows[1]["everyDayCfg"][1]};
}

// Awards for rows of recharge cards. After more merges than the table has, those of its first entry.
inline Value GetCardRows(int merges) {
  const Value all = Cfg("KaPaiDuoBaoConfig")["combintTimesCfg"], own = CombineRow(all, merges);
  return (own ? own : all[1])["cumulativeAwards"];
}

inline Value GetBallCost(const Value& set) {  // one of each dragon ball
  Value cost = Value::NewTable();
  for (const Value& ball : set["consumes"]) cost.Push({{"type", 0}, {"id", ball["id"]}, {"count", 1}});
  return cost;
}
