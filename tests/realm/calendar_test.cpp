#include "realm/calendar.h"

#include "core/global_events.h"
#include "net/messages/system_0.h"
#include "realm/answers.h"
#include "tests/game.h"
#include "ui/runtime/other_data.h"

namespace {

// The client against the server's answers, over a midnight.
TEST(Calendar, ClientAndServerAgreeOnTheDay) {
  Game g;
  Player server([&](int type, const Body& body) { g.net.on_recv(type, g.net.net_id, body.Bytes()); });
  int passed = 0;
  Own<Feature> listener = New<Feature>();
  listener->Bind(OtherEventType::PASS_DAY, [&] { ++passed; });
  server.Enter();
  auto& data = OtherData::Instance;
  EXPECT_EQ(std::tuple(data->GetOpenServerDays(), data->GetCombineDays(), data->GetCombindCount()),
            std::tuple(7, 3, 1));
  EXPECT_TRUE(data->IsCombindServer());
  EXPECT_NEAR(GetServerTime(), server.Get<ServerCalendar>().Now(), 2);

  server.Get<ServerCalendar>().ahead = 86400;
  for (int i = 0; i < 2; ++i) server.Recv(CSHeartBeatReq().msg_type, "");
  EXPECT_EQ(passed, 1);
  EXPECT_EQ(std::tuple(data->GetOpenServerDays(), data->GetCombineDays()), std::tuple(8, 4));
}

}  // namespace
