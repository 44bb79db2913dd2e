// Times of the knock-out of teams of three, from `stageTime` in the table, for the client and the local server.
#pragma once
#include "core/require.h"
#include "core/time_util.h"

struct RaceStage {
  int stage = 0;  // from 6 (64 teams) to 1 (the final); 0: none is running
  int round = 0;  // the last one that has begun; 0: none yet
  bool operator==(const RaceStage&) const = default;
};
RaceStage GetCurStageAndRound();
std::string GetCurStageDesc();

namespace RaceTime {

struct Span {  // minutes of a day, both included
  int64_t from = 0, to = 0;
  bool Has(int64_t minute) const { return from <= minute && minute <= to; }
};

inline Span ReadSpan(const Value& time) {
  return {time["hour_start"].Int() * 60 + time["minute_start"].Int(),
          time["hour_end"].Int() * 60 + time["minute_end"].Int()};
}

inline RaceStage FindRound(const Value& row, int64_t minute) {
  RaceStage found{.stage = int(row["stage"].Int())};
  int round = 0;
  for (const Value& time : row["round"]) {
    ++round;
    const Span span = ReadSpan(time);
    if (span.Has(minute)) return {found.stage, round};
    if (span.from <= minute) ++found.round;
  }
  return found;
}

inline RaceStage Find(double time) {
  constexpr int64_t kLastMinute = 24 * 60 - 1;
  const TimeUtil::Calendar now = TimeUtil::GetCalendar(time);
  const int64_t minute = now.hour * 60 + now.min;
  for (const Value& row : Cfg("Cross3V3BattleCfg")["stageTime"]) {
    const Value time = row["timeIn"];
    const bool begins = time["week_start"].Int() == now.wday, ends = time["week_end"].Int() == now.wday;
    if (!begins && !ends) continue;
    Span span = ReadSpan(time);
    if (!begins) span.from = 0;
    if (!ends) span.to = kLastMinute;
    if (span.Has(minute)) return ends ? FindRound(row, minute) : RaceStage{int(row["stage"].Int()), 0};
  }
  return {};
}

}  // namespace RaceTime
