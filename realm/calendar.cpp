#include "realm/calendar.h"

#include <cstdlib>

#include "core/common_const.h"
#include "net/activity_commands.h"
#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "net/misc_commands.h"
#include "realm/cross.h"

namespace {

struct DayTold {
  double day = 0;  // last day that the client was told
};

int GetOption(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? std::atoi(value) : usual;
}

void TellDays(Player& player) {
  auto& calendar = player.Get<ServerCalendar>();
  player.Get<DayTold>().day = calendar.Today();
  SCOpenServerDays days;
  days.open_server_day = calendar.GetOpenDays();
  days.open_server_time = int64_t(calendar.opened);
  days.combined_server_day = calendar.GetMergedDays();
  days.combined_server_time = calendar.merges ? int64_t(calendar.merged) : 0;
  player.Send(days);
}

void TellAll(Player& player) {
  auto& calendar = player.Get<ServerCalendar>();
  SCServerTime time;
  time.server_time = int64_t(calendar.Now());
  time.open_server_time = int64_t(calendar.opened);
  player.Send(time);
  TellDays(player);
}

void TellMerges(Player& player) {
  player.Send(MiscCmd::kMerges, player.Get<ServerCalendar>().merges, GetCrossDays(player), 1,
              GetCrossStart(player) - COMMON_CONSTS::SERVER_TIME_OFFSET);
}

// Tells the new day at once, as offers change with it: the player must not press yesterday's.
void PassMidnight(Player& player, double) {
  if (player.Get<DayTold>().day == player.Get<ServerCalendar>().Today()) return;
  TellAll(player);
  TellMerges(player);
  player.BeginDay();
}

void AnswerHeartBeat(Player& player, CSHeartBeatReq&) {
  SCHeartBeatAck ack;
  ack.server_time = int64_t(player.Get<ServerCalendar>().Now());
  player.Send(ack);
  PassMidnight(player, 0);  // tests begin a day by a heartbeat, without Update
}

struct Running {
  int days;
  TimedEvent::Day day;
};
std::map<int, Running>& AllEvents() {
  static std::map<int, Running> events;
  return events;
}

void TellEvents(Player& player) {
  const auto& calendar = player.Get<ServerCalendar>();
  for (const auto& [id, event] : AllEvents()) {
    const int day = TimedEvent::GetDay(player, id);
    const double ends = TimeUtil::NowDayTimeEnd(calendar.Now()) + (event.days - day) * 86400.;
    player.Send(ActivityCmd::kEvent, id, day > 0, day ? int(ends - calendar.Now()) : 0, day);
  }
}

const Answers events = Answers().Day(&TellEvents);
const Answers answers = Answers().Enter(&TellAll).Update(&PassMidnight).On(&AnswerHeartBeat);
const Answers merges = Answers().Enter(&TellMerges);

}  // namespace

TimedEvent::TimedEvent(int id, int days, Day day) { AllEvents()[id] = {days, std::move(day)}; }

int TimedEvent::GetDay(Player& player, int id) {
  const auto found = AllEvents().find(id);
  if (found == AllEvents().end()) return 0;
  const int day = found->second.day(player.Get<ServerCalendar>());
  return day >= 1 && day <= found->second.days ? day : 0;
}

ServerCalendar::ServerCalendar() {
  if (const int weekday = GetOption("REALM_WEEKDAY", 0)) SetWeekday(weekday);
  if (const int hour = GetOption("REALM_HOUR", -1); hour >= 0) ahead += Today() + hour * 3600. - Now();
  merges = GetOption("REALM_MERGES", merges);
  SetOpenDays(GetOption("REALM_DAY", 7));
  SetMergedDays(GetOption("REALM_MERGED", 3));
}

void ServerCalendar::SetWeekday(int day) {
  ahead += (day - TimeUtil::GetCalendar(Now()).wday + 7) % 7 * 86400;
}
