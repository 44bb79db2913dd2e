// Times of sieges, for client and local server.
#pragma once
#include <optional>
#include <string>

#include "core/require.h"
#include "core/time_util.h"
#include "core/util.h"
#include "game/activity/api.h"

struct CityOwner {  // of the local server
  std::string guild = "听雨阁";
};

struct SiegeTime {
  double start = 0, end = 0;
};
// The current or next siege, if there is one. `opened` and `merged` are days of the server, including today. The first siege after the
// opening or a merge has a day of its own, later ones are on certain weekdays.
inline std::optional<SiegeTime> FindSiege(double now, int64_t opened, int64_t merged) {
  constexpr int kDay = 86400, kFar = 60;  // days
  const Value open = Cfg("StdActivityCfg")[int(DAILY_ACTIVITY_TYPE::SBK)]["tOpenTime"],
              time = open["times"][1], first = Cfg("GuildConfig")["SbkSignUpTime"];
  if (!open["weeks"] || !time) return {};
  const int64_t open_day = first["openDay"].Int(), merged_day = first["combineDay"].Int();
  for (int ahead = 0; ahead < kFar; ++ahead) {
    const int64_t since = opened + ahead, since_merge = merged ? merged + ahead : 0;
    const double day = TimeUtil::NowDayTimeStart(now) + double(ahead) * kDay;
    const bool usual = IsInTable(TimeUtil::GetCalendar(day).wday, open["weeks"]) || open["weeks"][1] == 0;
    const bool is_day = since <= open_day                          ? since == open_day
                        : since_merge && since_merge <= merged_day ? since_merge == merged_day
                                                                   : usual;
    const SiegeTime siege{day + TimeUtil::CountSecond(time[1].Num(20), time[2].Num()),
                          day + TimeUtil::CountSecond(time[3].Num(21), time[4].Num())};
    if (is_day && now < siege.end) return siege;
  }
  return {};
}
