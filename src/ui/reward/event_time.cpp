/*
 * Turns day numbers, config tables and server events into seconds left; whatever is based on a day
 * number goes through UntilDay.
 */
#include "ui/reward/event_time.h"

#include <algorithm>

#include "core/require.h"
#include "core/time_util.h"
#include "game/activity/api.h"
#include "ui/runtime/other_data.h"

// For day 7, today 3 asks for 4 days ahead and today 9 for 0, as on day 7 itself. `day` must not
// be negative, as clamp needs ordered bounds.
static double UntilDay(int day, int today) {
  return TimeUtil::GetDayLeftTime(day - std::clamp(today, 0, day));  // the server may send any day
}

double EventTime::Today() { return TimeUtil::TodayServerLeftTime(); }
double EventTime::OpenDay(int day) { return UntilDay(day, OtherData::Instance->GetOpenServerDays()); }
double EventTime::MergedDay(int day) { return UntilDay(day, OtherData::Instance->GetCombineDays()); }
double EventTime::Persists(Name table) { return MergedDay(int(Cfg(table)["persistDay"].Int())); }
double EventTime::OpenDays(Name cond) {
  const Value days = GlobalTable("GameCond")[cond];
  // A merge range wins over an open-server range.
  if (days["CombineDayRange"]) return MergedDay(int(days["CombineDayRange"][2].Int()));
  return OpenDay(int(days["OpenServerRange"][2].Int()));
}
double EventTime::Of(int event) { return std::max(Activity::GetSysActivityLastTime(event), 0.); }
