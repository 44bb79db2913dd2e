// Opening hours in tables. tOpenTime = {weeks = {6, 7}, times = {{20, 0, 21, 30}}} is from 20:00 to 21:30 on Saturday and Sunday; weeks =
// {0} is every day. Hour 0 is the end of the day, so no opening hours begin before 1:00.
#pragma once
#include <string>

#include "core/value.h"

namespace OpenTime {
double GetDayTime(const Value& hour, const Value& minute);  // seconds since midnight
bool IsOn(const Value& weeks, double time);                 // whether `weeks` contains that day
double GetLeft(const Value& open_time, double time);        // seconds until it closes; 0: it is closed
inline bool IsOpen(const Value& open_time, double time) { return GetLeft(open_time, time) > 0; }
std::string GetText(const Value& hours);  // 20:00-21:30
// Hours of every day, as {hour_start, minute_start, hour_end, minute_end}; the last minute is included.
bool IsWithin(const Value& hours, double time);
}  // namespace OpenTime
