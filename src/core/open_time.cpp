/*
 * Compares a time with opening hours from tables, whose lists count from 1, by turning both into
 * seconds since midnight.
 */
#include "core/open_time.h"

#include "core/time_util.h"
#include "core/util.h"

namespace OpenTime {

double GetDayTime(const Value& hour, const Value& minute) {
  // An end of {0, 0} counts as 24:00, so hours can run up to midnight.
  return TimeUtil::CountSecond(hour.Num() > 0 && minute.Num() >= 0 ? hour.Num() : 24, minute.Num());
}

bool IsOn(const Value& weeks, double time) {
  return weeks[1] == 0 || IsInTable(TimeUtil::GetCalendar(time).wday, weeks);
}

double GetLeft(const Value& open_time, double time) {
  const double second = time - TimeUtil::NowDayTimeStart(time);
  // With {20, 0, 21, 30} at 21:00 this gives 77400 - 75600 = 1800; at 21:30 it is closed already.
  for (const Value& hours : open_time["times"])
    if (const double end = GetDayTime(hours[3], hours[4]);
        GetDayTime(hours[1], hours[2]) <= second && second < end)
      return IsOn(open_time["weeks"], time) ? end - second : 0;
  return 0;
}

std::string GetText(const Value& hours) {
  return hours[1].Str() + ":" + hours[2].Str() + "-" + hours[3].Str() + ":" + hours[4].Str();
}

bool IsWithin(const Value& hours, double time) {
  const TimeUtil::Calendar now = TimeUtil::GetCalendar(time);
  // Seconds are dropped, so 21:30:59 still lies within hours that end at 21:30.
  const double minute = TimeUtil::CountSecond(now.hour, now.min);
  return TimeUtil::CountSecond(hours["hour_start"].Num(), hours["minute_start"].Num()) <= minute &&
         minute <= TimeUtil::CountSecond(hours["hour_end"].Num(), hours["minute_end"].Num());
}

}  // namespace OpenTime
