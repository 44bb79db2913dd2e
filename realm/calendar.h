// The clock and the age of the server, the same for all players. Tests turn the clock on, and the day changes with it:
// player.Get<ServerCalendar>().ahead += 86400. `./run` and the tour begin on the day that their options name.
#pragma once
#include <ctime>
#include <functional>
#include <utility>

#include "core/time_util.h"
#include "realm/answers.h"

struct ServerCalendar {
  double ahead = 0;  // of the real clock, seconds
  double opened = 0, merged = 0;
  int merges = 1;

  ServerCalendar();
  double Now() const { return double(std::time(nullptr)) + ahead; }
  double Today() const { return TimeUtil::NowDayTimeStart(Now()); }
  // Whether what counts for a day begins anew; `day` is that on which it last did.
  bool IsNewDay(double& day) const {
    const double today = Today();
    return std::exchange(day, today) != today;
  }
  // The same of an event that has today its day of that number; `start` is that of the last one.
  bool IsNewEvent(double& start, int day) const {
    const double today = StartOf(day);
    return std::exchange(start, today) != today;
  }
  int DaysSince(double day) const { return int((Today() - day) / 86400) + 1; }
  int GetOpenDays() const { return DaysSince(opened); }                 // the first day is 1
  int GetMergedDays() const { return merges ? DaysSince(merged) : 0; }  // 0: it never was

  // Of what has today its day of that number, from 1 on.
  double StartOf(int day) const { return Today() - (day - 1) * 86400.; }

  void SetOpenDays(int days) { opened = StartOf(days); }
  void SetMergedDays(int days) { merged = StartOf(days); }
  void SetWeekday(int day);  // the next such, Monday 1 to Sunday 7; call it first
};

// An event that runs for some days, and of which every client is told. Its feature says which day of it is today:
//
//   static const TimedEvent sword{SysActivityType::CSSword, 7, [](const ServerCalendar& now) { return now.GetMergedDays(); }};
struct TimedEvent {
  using Day = std::function<int(const ServerCalendar& now)>;  // from 1 on; any other: it doesn't run
  TimedEvent(int id, int days, Day day);
  static int GetDay(Player& player, int id);  // 0: it doesn't run
};

template <>
inline ServerCalendar& Player::Get<ServerCalendar>() {
  return server->Get<ServerCalendar>();
}
