// When something runs, as tables write it: tOpenTime = {weeks = {6, 7}, times = {{20, 0, 21, 30}}}, on these days from Monday, {0} for
// every day, from 20:00 to 21:30. The day ends at 0:00, so nothing can begin in its first hour.
#pragma once
#include <string>

#include "core/value.h"

namespace OpenTime {
double GetDayTime(const Value& hour, const Value& minute);  // seconds since midnight
bool IsOn(const Value& weeks, double time);                 // on that day at all
bool IsOpen(const Value& open_time, double time);
std::string GetText(const Value& hours);  // 20:00-21:30
// Of every day, as {hour_start, minute_start, hour_end, minute_end}: the last minute is one of them.
bool IsWithin(const Value& hours, double time);
}  // namespace OpenTime
