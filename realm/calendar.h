// The server's clock and age, as one player is told them. Tests turn the clock on, and the day changes with
// it.
#pragma once
#include <ctime>
#include <utility>

#include "core/time_util.h"

struct ServerCalendar {
  double ahead = 0;  // of the real clock, seconds
  double opened = Today() - 6 * 86400, merged = Today() - 2 * 86400;
  int merges = 1;
  double told = 0;  // the day of which the player knows

  double Now() const { return double(std::time(nullptr)) + ahead; }
  double Today() const { return TimeUtil::NowDayTimeStart(Now()); }
  // Whether what counts for a day begins anew; `day` is that on which it last did.
  bool IsNewDay(double& day) const {
    const double today = Today();
    return std::exchange(day, today) != today;
  }
  int DaysSince(double day) const { return int((Today() - day) / 86400) + 1; }
};
