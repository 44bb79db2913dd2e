// The server's clock and calendar, and the texts of times. Times are seconds since 1970, shown
// in the server's time zone (UTC+8), not the device's. Durations are seconds, too.
#pragma once
#include <string>
#include <vector>

#include "core/common_const.h"
#include "core/value.h"

double GetServerTime();  // the game clock until the server has sent its time
void SetServerTime(double time);

namespace TimeUtil {

struct Calendar {
  int year = 1970, month = 1, day = 1, hour = 0, min = 0, sec = 0;
  int wday = 4;  // Monday 1 to Sunday 7
};
Calendar GetCalendar(double time);
double GetTime(const Calendar& calendar);  // ignores `wday`

// --- clock texts ---
std::string FormatSecond(double seconds, int mode = 0,
                         std::string_view separator = ":");  // 0, 3: h:m:s; 2: m:s; 4: m:s:hundredths
inline std::string FormatSecond2HMS(double seconds) { return FormatSecond(seconds, 3); }  // 00:00:00 at 0
inline std::string FormatSecond2MS(double seconds) { return FormatSecond(seconds, 2); }
std::string FormatTable2HMS(const Calendar& time);

// --- durations ---
struct Duration {
  int day, hour, min, s;
};
Duration Format2TableDHMS(double seconds);
inline Duration Format2TableDHM(double seconds) { return Format2TableDHMS(seconds); }
std::string FormatSecond2Str(double seconds, bool with_seconds = true,
                             bool zero_fill = false);  // 1天2小时3分4秒
struct Parts {
  bool day = true, hour = true, min = true, second = false;
};
std::string FormatColorTime(double seconds, Parts parts = {}, std::string_view color = "");
inline double CountSecond(double hours, double minutes = 0, double seconds = 0) {
  return hours * 3600 + minutes * 60 + seconds;
}

// --- days ---
double NowDayTimeStart(double time);
double NowDayTimeEnd(double time);
double TodayServerTimeEnd();
double TodayServerLeftTime();
double GetDayLeftTime(int days = 0);     // to the end of today, and so many days more
double RestTimeToWeekDay(int week_day);  // to the start of the next one; here Sunday is 1 and Saturday 7
// The time in an attribute, which counts from SERVER_TIME_OFFSET.
inline double GetBigTime(double time) { return time + COMMON_CONSTS::SERVER_TIME_OFFSET; }

}  // namespace TimeUtil
