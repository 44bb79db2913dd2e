/*
 * Derives the server's time from the game clock and turns times into calendar dates, day limits
 * and texts. Calendar work shifts a time by kZone, counts in whole days as if it were UTC, and
 * shifts back. The texts of durations all start from Format2TableDHMS, except the clock style of
 * FormatSecond.
 */
#include "core/time_util.h"

#include "core/format.h"
#include "core/language.h"
#include "core/status.h"

double GetServerTime() { return Status::NowTime + Status::ServerAhead; }
// Keeps the difference, not the time, so the server's clock runs on with NowTime between two
// calls.
void SetServerTime(double time) { Status::ServerAhead = time - Status::NowTime; }

namespace TimeUtil {
namespace {

constexpr double kDay = 86400, kZone = 8 * 3600, kFar = 1e11;

std::string Unit(const char* key) { return L(std::string("Common.TimeList.") + key); }

}  // namespace

// --- calendar ---

Calendar GetCalendar(double time) {
  using namespace std::chrono;
  // The limit is about 3,170 years to either side of 1970, which the conversion to int64_t and the
  // calendar types can hold.
  time = std::clamp(time, -kFar, kFar);  // a message may hold anything
  auto seconds_now = sys_seconds(seconds(int64_t(std::floor(time + kZone))));
  auto today = floor<days>(seconds_now);
  year_month_day date(today);
  hh_mm_ss clock(seconds_now - today);
  return {int(date.year()),
          int(unsigned(date.month())),
          int(unsigned(date.day())),
          int(clock.hours().count()),
          int(clock.minutes().count()),
          int(clock.seconds().count()),
          int(weekday(today).iso_encoding())};
}

double GetTime(const Calendar& c) {
  using namespace std::chrono;
  sys_days day = year(c.year) / c.month / c.day;
  return double(day.time_since_epoch().count()) * kDay + c.hour * 3600. + c.min * 60. + c.sec - kZone;
}

// Time 0 is 8:00 in this zone, so its day starts at -28800.
double NowDayTimeStart(double time) { return std::floor((time + kZone) / kDay) * kDay - kZone; }
double NowDayTimeEnd(double time) { return NowDayTimeStart(time) + kDay; }
double TodayServerTimeEnd() { return NowDayTimeEnd(GetServerTime()); }
double TodayServerLeftTime() { return TodayServerTimeEnd() - GetServerTime(); }
double GetDayLeftTime(int days) { return TodayServerLeftTime() + days * kDay; }

double RestTimeToWeekDay(int week_day) {
  // Turns Monday 1 to Sunday 7 into Sunday 1 to Saturday 7.
  int today = GetCalendar(GetServerTime()).wday % 7 + 1;
  // The 14 keeps the sum positive. On a Wednesday (4), Monday (2) is 12 % 7 = 5 days off: the rest
  // of today and 4 full days. Today's own weekday gives 0 and counts as 7.
  int days = (week_day - today + 14) % 7;
  return TodayServerLeftTime() + ((days ? days : 7) - 1) * kDay;
}

// --- texts ---

std::string FormatSecond(double seconds, int mode, std::string_view separator) {
  const std::string s(separator);
  // Without time left, modes 0 and 4 give an empty text.
  if (seconds <= 0) return mode == 2 ? "00" + s + "00" : mode == 3 ? "00" + s + "00" + s + "00" : "";
  auto two = [](int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); };
  const auto whole = int64_t(seconds);
  // Modes 2 and 4 show no hours: 3700 seconds are 01:40.
  std::string text = two(whole / 60 % 60) + s + two(whole % 60);
  if (mode == 2) return text;
  // The small addend makes up for rounding: 0.29 * 100 is slightly below 29 and would be cut to
  // 28.
  if (mode == 4) return text + s + two(int64_t((seconds - double(whole)) * 100 + 1e-6));
  return two(whole / 3600) + s + text;
}

std::string FormatTable2HMS(const Calendar& time) {
  return Format("%02d:%02d:%02d", {time.hour, time.min, time.sec});
}

Duration Format2TableDHMS(double seconds) {
  auto whole = int64_t(std::max(seconds, 0.));
  return {int(whole / 86400), int(whole / 3600 % 24), int(whole / 60 % 60), int(whole % 60)};
}

std::string FormatSecond2Str(double seconds, bool with_seconds, bool zero_fill) {
  Duration time = Format2TableDHMS(seconds);
  std::string text;
  // Leading zero units are left out, but not those behind a larger one: 86405 seconds give 1 day,
  // 0 hours, 0 minutes and 5 seconds.
  auto add = [&](int number, const char* unit) {
    if (number > 0 || zero_fill || !text.empty())
      text += (number == 0 && zero_fill ? "00" : std::to_string(number)) + Unit(unit);
  };
  add(time.day, "d");
  add(time.hour, "h");
  add(time.min, "min");
  if (with_seconds) text += std::to_string(time.s) + Unit("s");
  return text;
}

std::string FormatColorTime(double seconds, Parts parts, std::string_view color) {
  Duration time = Format2TableDHMS(seconds);
  // 61 seconds show as 2 minutes, so a countdown doesn't reach 0 while time is left.
  if (parts.min && !parts.second && seconds > 0) ++time.min;  // the current minute counts
  std::string text;
  auto add = [&](bool shown, int number, const char* unit) {
    if (!shown) return;
    text +=
        (color.empty() ? std::to_string(number) : Format("{wordcolor;%s;%d}", {color, number})) + Unit(unit);
  };
  add(parts.day, time.day, "d");
  add(parts.hour, time.hour, "h");
  add(parts.min, time.min, "min");
  add(parts.second, time.s, "s");
  return text;
}

}  // namespace TimeUtil
