/*
 * Compares the server clock with the `stageTime` rows to find the running stage and round, and
 * turns the stage into its text. The first row whose window holds the current minute wins. Rounds
 * are looked up only on the last day of a window; on an earlier day the round is 0.
 */
#include "game/cross_match/race/calendar.h"

#include "core/time_util.h"

namespace {

struct Span {  // of a day, in minutes, both ends included
  int64_t from = 0, to = 0;
  bool Has(int64_t minute) const { return from <= minute && minute <= to; }
};

Span ReadSpan(const Value& time) {
  return {time["hour_start"].Int() * 60 + time["minute_start"].Int(),
          time["hour_end"].Int() * 60 + time["minute_end"].Int()};
}

RaceStage FindRound(const Value& row, int64_t minute) {
  RaceStage found{.stage = int(row["stage"].Int())};
  int round = 0;
  for (const Value& time : row["round"]) {
    ++round;
    const Span span = ReadSpan(time);
    if (span.Has(minute)) return {found.stage, round};
    // A minute in the gap between rounds 2 and 3 gives 2, and one before the first round gives 0.
    if (span.from <= minute) ++found.round;
  }
  return found;
}

}  // namespace

RaceStage GetCurStageAndRound() {
  constexpr int64_t kLastMinute = 24 * 60 - 1;
  const TimeUtil::Calendar now = TimeUtil::GetCalendar(GetServerTime());
  const int64_t minute = now.hour * 60 + now.min;
  for (const Value& row : Cfg("Cross3V3BattleCfg")["stageTime"]) {
    const Value time = row["timeIn"];
    const bool begins = time["week_start"].Int() == now.wday, ends = time["week_end"].Int() == now.wday;
    if (!begins && !ends) continue;
    Span span = ReadSpan(time);
    // A window from 20:00 to 10:00 the next day counts as 20:00 to 23:59, then as 0:00 to 10:00.
    if (!begins) span.from = 0;
    if (!ends) span.to = kLastMinute;
    if (span.Has(minute)) return ends ? FindRound(row, minute) : RaceStage{int(row["stage"].Int()), 0};
  }
  return {};
}

std::string GetCurStageDesc() {
  return Language("CrossMatchTeam")["Stage"][GetCurStageAndRound().stage].Str();
}
