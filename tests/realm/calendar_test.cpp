/*
 * Moves the server's clock by whole days and checks what clients are told about the day, the age
 * of the server, its merge and its timed events. Tests shift the time through ServerCalendar's
 * ahead, in seconds, and then let a heartbeat, an entry or plain game time bring out the change.
 * Some compare with a whole client, others decode the server's messages themselves.
 */
#include "realm/calendar.h"

#include "boot/modules.h"
#include "core/global_events.h"
#include "net/messages/system_0.h"
#include "net/messages/system_26.h"
#include "realm/answers.h"
#include "tests/game.h"
#include "ui/runtime/other_data.h"

namespace {

// The client against the server's answers, over a midnight.
TEST(Calendar, ClientAndServerAgreeOnTheDay) {
  Game g;
  // What the server sends is handed straight to the client's network code, as if it had come over
  // the link.
  Player server([&](int type, const Body& body) { g.net.on_recv(type, g.net.net_id, body.Bytes()); });
  int passed = 0;
  Own<Feature> listener = New<Feature>();
  listener->Bind(OtherEventType::PASS_DAY, [&] { ++passed; });
  server.Enter();
  auto& data = OtherData::Instance;
  EXPECT_EQ(std::tuple(data->GetOpenServerDays(), data->GetCombineDays(), data->GetCombindCount()),
            std::tuple(7, 3, 1));
  EXPECT_TRUE(data->IsCombindServer());
  // The two clocks are read one after the other, hence the tolerance of two seconds.
  EXPECT_NEAR(GetServerTime(), server.Get<ServerCalendar>().Now(), 2);

  server.Get<ServerCalendar>().ahead = 86400;
  // The first heartbeat after midnight announces the new day. The second must not announce it
  // again, so PASS_DAY is counted once.
  for (int i = 0; i < 2; ++i) server.Recv(CSHeartBeatReq().msg_type, "");
  EXPECT_EQ(passed, 1);
  EXPECT_EQ(std::tuple(data->GetOpenServerDays(), data->GetCombineDays()), std::tuple(8, 4));
}

// Otherwise the player could buy yesterday's offers until the client's next request.
TEST(Calendar, TheNextDayBeginsAtMidnight) {
  Game g{{"BagCtrl"}};
  Player& player = g.UseRealm();
  g.Advance(0.5);
  // The test sends no request after this shift, so time alone must bring the client from day 7 to
  // day 8.
  player.Get<ServerCalendar>().ahead += 86400;
  g.Advance(0.5);
  EXPECT_EQ(OtherData::Instance->GetOpenServerDays(), 8);
}

// Many messages have a byte for the day.
TEST(Calendar, AServerGrowsOldWithoutErrors) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  auto& calendar = player.Get<ServerCalendar>();
  // 130 no longer fits a signed byte, and 260 not even an unsigned one, where it would wrap to 4.
  for (int days : {130, 260, 3000}) {
    calendar.SetOpenDays(days);
    calendar.SetMergedDays(days);
    player.BeginDay();
    g.Day(days, days, calendar.merges);
    g.Advance(1);
  }
}

// All players are on the same day of the server, and if it was never merged, they have no day since the
// merge.
TEST(Calendar, IsTheSameForAllPlayers) {
  const Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  // Both players get the same Server, so a calendar changed through one is seen by the other.
  auto memory = std::make_shared<Server>();
  std::optional<SCOpenServerDays> told;
  Player one([](int, const Body&) {}, memory), other(
                                                   [&](int type, const Body&body) {
                                                     if (type != SCOpenServerDays().msg_type) return;
                                                     MsgReader in(body.Bytes(), type);
                                                     // A later message replaces an earlier one, so the
                                                     // last one told is compared.
                                                     told.emplace().Decode(in);
                                                   },
                                                   memory);
  auto& calendar = one.Get<ServerCalendar>();
  // Day 7 becomes 9. The days since the merge would grow from 3 to 5, but with no merges they must
  // be told as 0.
  calendar.ahead += 2 * 86400;
  calendar.merges = 0;
  other.Enter();
  ASSERT_TRUE(told);
  EXPECT_EQ(std::tuple(told->open_server_day, told->combined_server_day), std::tuple(9, 0));
}

// An event has its last second at midnight, and the next day it is over.
TEST(Calendar, TellsOfEventsUntilTheirLastMidnight) {
  const Engine engine({.package_path = MERGED_DATA, .gpu = false, .sound = false});
  constexpr int kEvent = 250;
  // The event runs for 8 days and takes the server's age as its day, so a new server, at day 7, is
  // on the last day but one.
  static const TimedEvent event{kEvent, 8, [](const ServerCalendar& now) { return now.GetOpenDays(); }};
  struct Told {
    int open = -1, left = 0, day = 0;
  } told;
  Player player([&](int type, const Body& body) {
    MsgReader in(body.Bytes(), type);
    // The event's number is read inside the condition, and only for the right type. What follows
    // must be read in the order of the message: open, seconds left, day.
    if (type != MsgType(ProtocolIDConst::Activity, 71) || in.UChar() != kEvent) return;
    told.open = in.UChar(), told.left = in.Int(), told.day = in.Int();
  });
  player.Enter();
  const auto& calendar = player.Get<ServerCalendar>();
  EXPECT_EQ(std::tuple(told.open, told.day), std::tuple(1, 7));
  // What is left of today and the whole of day 8 remain: at noon, about 43200 + 86400 = 129600
  // seconds.
  EXPECT_NEAR(told.left, TimeUtil::NowDayTimeEnd(calendar.Now()) + 86400 - calendar.Now(), 2);
  // Day 9 is past the event's 8 days, so the next heartbeat must report it closed with no time
  // left.
  player.Get<ServerCalendar>().ahead += 2 * 86400;
  player.Recv(CSHeartBeatReq().msg_type, "");
  EXPECT_EQ(std::tuple(told.open, told.left), std::tuple(0, 0));
}

}  // namespace
