// The ranking of duels pays at the beginning of each month, except for a month in whose last days the server opened.
#pragma once
#include "core/time_util.h"

namespace AwardMonth {

inline int Count(const TimeUtil::Calendar& date) { return date.year * 12 + date.month - 1; }

inline bool IsTooShort(double opened) {
  constexpr int kSoon = 5;  // days
  const TimeUtil::Calendar first = TimeUtil::GetCalendar(opened);
  const TimeUtil::Calendar next{.year = first.year + first.month / 12, .month = first.month % 12 + 1};
  return TimeUtil::GetCalendar(TimeUtil::GetTime(next) - 1).day - first.day <= kSoon;
}

}  // namespace AwardMonth
