// Clock and age of the server, for all players. Tests move the clock forward, and the day changes with it:
// player.Get<ServerCalendar>().ahead += 86400. `./run` and the tour start on the day given by their options.
#pragma once
#include <ctime>
#include <functional>
#include <utility>

#include "core/time_util.h"
#include "realm/answers.h"

struct ServerCalendar {
  double ahead = 0;  // seconds ahead of the real clock
  double opened = 0, merged = 0;
  int merges = 1;

  ServerCalendar();
  double Now() const { return double(std::time(nullptr)) + ahead; }
  double Today() const { return TimeUtil::NowDayTimeStart(Now()); }
  // True once a day, for daily resets; `day` keeps the last one.
  bool IsNewDay(double& day) const {
    const double today = Today();
    return std::exchange(day, today) != today;
  }
  // True on the first call during each event. `day`: which day of the event today is, from 1; `start` keeps its first day.
  bool IsNewEvent(double& start, int day) const {
    const double begun = StartOf(day);
    return std::exchange(start, begun) != begun;
  }
  int DaysSince(double day) const { return int((Today() - day) / 86400) + 1; }
  int GetOpenDays() const { return DaysSince(opened); }                 // 1 on the first day
  int GetMergedDays() const { return merges ? DaysSince(merged) : 0; }  // 0: never merged

  // The start of something whose day `day`, from 1, is today.
  double StartOf(int day) const { return Today() - (day - 1) * 86400.; }

  void SetOpenDays(int days) { opened = StartOf(days); }
  void SetMergedDays(int days) { merged = StartOf(days); }
  // Moves to the next such day, or stays if today is one. Monday is 1, Sunday 7. Call it before the other two, which count from today.
  void SetWeekday(int day);
};

// An event that runs for some days. It is announced to every client. The feature returns which day of it is today:
//
//   static const TimedEvent sword{SysActivityType::CSSword, 7, [](const ServerCalendar& now) { return now.GetMergedDays(); }};
struct TimedEvent {
  using Day = std::function<int(const ServerCalendar& now)>;  // 1 to `days`; otherwise it isn't running
  TimedEvent(int id, int days, Day day);
  static int GetDay(Player& player, int id);  // 0: it isn't running
};

template <>
inline ServerCalendar& Player::Get<ServerCalendar>() {
  return server->Get<ServerCalendar>();
}
