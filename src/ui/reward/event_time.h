// Time left of events:
//
//   .ends = [] { return EventTime::MergedDay(7); }  // until the seventh day since the merge is over
#pragma once
#include "core/name.h"

namespace EventTime {
// Seconds, never below 0. A day that has passed counts as today.
double Today();
double OpenDay(int day);
double MergedDay(int day);
double Persists(Name table);  // until the merged day `persistDay` of the table is over
double OpenDays(Name cond);   // until the last day of its OpenServerRange or CombineDayRange is over
double Of(int event);         // a timed event of the server, SysActivityType
}  // namespace EventTime
