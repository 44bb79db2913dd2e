#include "ui/runtime/time_ctrl.h"

#include "core/global_events.h"
#include "tests/game.h"
#include "ui/runtime/other_data.h"

namespace {

// So many hours after the midnight with which the 1st of March 2026 began for the players.
double At(double hours) { return TimeUtil::GetTime({.year = 2026, .month = 3, .day = 1}) + hours * 3600; }

TEST(TimeCtrl, FollowsTheServersClockAndMeasuresTheLatency) {
  Game g;
  auto wait_for_requests = [&](int count) {
    for (int sent = g.SentCount(0, 2); g.SentCount(0, 2) < sent + count;) g.Advance(0.1);
  };
  auto way = [&] { return GameNet::Instance->GetDelayTime(); };
  g.Time(At(9));
  wait_for_requests(1);
  g.Advance(0.5);
  g.Time(At(10));
  EXPECT_NEAR(way(), 0.5, 0.15);
  g.Advance(50);
  EXPECT_NEAR(GetServerTime(), At(10) + 50, 0.01);
  EXPECT_EQ(TimeCtrl::GetServerTimeFormat().sec, 50);

  wait_for_requests(1);
  g.Time(At(11));  // one answer to six requests can't be measured
  EXPECT_EQ(way(), 10);
  wait_for_requests(4);
  g.Time(At(11));  // after a while the count begins anew
  wait_for_requests(1);
  g.Time(At(11));
  EXPECT_LT(way(), 0.2);

  g.net.Disconnected(GameNet::Instance->GetGameServerNetId());
  int sent = g.SentCount(0, 2);
  g.Advance(30);
  EXPECT_EQ(g.SentCount(0, 2), sent);
}

TEST(TimeCtrl, TellsOnceThatADayHasPassed) {
  Game g;
  Own<Feature> listener = New<Feature>();
  std::vector<int> passed, opened;
  listener->Bind(OtherEventType::PASS_DAY,
                 [&] { passed.push_back(OtherData::Instance->GetOpenServerDays()); });
  listener->Bind(OtherEventType::OPEN_DAY_CHANGE, [&](int day) { opened.push_back(day); });

  g.Time(At(23.99));
  g.Day(5);
  g.Time(At(23.999));
  g.Advance(10);  // midnight passes on the client's own clock
  EXPECT_EQ(passed.size(), 0u);
  g.Time(At(24));
  EXPECT_EQ(passed, std::vector{6});
  g.Day(6);  // the server sends the same day a moment later
  g.Time(At(32));
  EXPECT_EQ(passed, std::vector{6});
  EXPECT_EQ(opened, (std::vector{5, 6}));
}

// The server's time may be any 64-bit number.
TEST(TimeCtrl, SurvivesNonsenseOfTheServer) {
  Game g;
  for (int64_t time : {INT64_MAX, INT64_MIN, int64_t(At(9))}) g.Recv(0, 10, LL(time));
  EXPECT_EQ(TimeCtrl::GetServerTimeFormat().hour, 9);
}

TEST(TimeCtrl, CountsDaysFromMidnight) {
  EXPECT_EQ(TimeCtrl::GetDayIndex(At(6), At(42)), 1.75);
  EXPECT_EQ(TimeCtrl::GetDayIndex(At(42), At(6)), -1.75);
}

}  // namespace
