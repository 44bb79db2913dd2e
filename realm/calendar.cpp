#include "realm/calendar.h"

#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "realm/answers.h"

static void TellDays(Player& player) {
  auto& calendar = player.Get<ServerCalendar>();
  calendar.told = calendar.Today();
  SCOpenServerDays days;
  days.open_server_day = calendar.DaysSince(calendar.opened);
  days.open_server_time = int64_t(calendar.opened);
  days.combined_server_day = calendar.DaysSince(calendar.merged);
  days.combined_server_time = int64_t(calendar.merged);
  player.Send(days);
}

static void TellAll(Player& player) {
  auto& calendar = player.Get<ServerCalendar>();
  SCServerTime time;
  time.server_time = int64_t(calendar.Now());
  time.open_server_time = int64_t(calendar.opened);
  player.Send(time);
  TellDays(player);
}

static void TellMerges(Player& player) {
  player.Send(23, UShort(player.Get<ServerCalendar>().merges), UShort(1), UChar(1), UInt(0));
}

static void AnswerHeartBeat(Player& player, CSHeartBeatReq&) {
  auto& calendar = player.Get<ServerCalendar>();
  SCHeartBeatAck ack;
  ack.server_time = int64_t(calendar.Now());
  player.Send(ack);
  if (calendar.told == calendar.Today()) return;
  TellDays(player);
  player.BeginDay();
}

static const Answers answers = Answers().Enter(&TellAll).On(&AnswerHeartBeat);
static const Answers merges = Answers(ProtocolIDConst::Dream).Enter(&TellMerges);
