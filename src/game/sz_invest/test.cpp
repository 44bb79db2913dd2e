/*
 * Plays the plan through client and realm together: buying, claiming, a second claim on the same
 * day, and days that pass. The stub of Recharge pays the realm's player directly, so btnBuy ends
 * in the realm's sale.
 */
#include "game/chongzhi/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"

namespace {

TEST(SZInvest, GivesOneAwardADayAndNoneIsMissed) {
  Game g{{"BagCtrl", "SZInvestCtrl"}};
  Player& player = g.UseRealm();
  g.Stub(Chongzhi::Recharge, [&](int money, int type, auto) { player.Pay(money, type); });
  auto day = [&](int number, const char* node) { return g.N({"phPos", number})[node]; };
  g.Open("SZInvest");
  EXPECT_FALSE(day(1, "btnDo").IsEnabled());
  g.Press("btnBuy");
  g.Advance(1);
  EXPECT_FALSE(g.Visible("btnBuy"));
  const Value shard{{"type", 0}, {"id", 874}};
  const int64_t had = Count(player, shard);
  g.Press(day(1, "btnDo"));
  g.Advance(1);
  EXPECT_EQ(Count(player, shard), had + 10);
  EXPECT_TRUE(day(1, "imgDone").IsVisible());
  // The raw claim skips the button, so here the realm itself must refuse a second award.
  player.Recv(MsgType(ProtocolIDConst::Misc2, 182), "");
  EXPECT_EQ(Count(player, shard), had + 10);

  for (int days : {1, 3}) {  // the second award waits, also if the player doesn't log in each day
    // Assigned, not added up: 86400 seconds ahead, then 259200.
    player.Get<ServerCalendar>().ahead = days * 86400;
    player.Recv(CSHeartBeatReq().msg_type, "");
    g.Advance(1);
    EXPECT_TRUE(g.RedDot(day(2, "btnDo")));
  }
  g.Press(day(2, "btnDo"));
  g.Advance(1);
  EXPECT_TRUE(day(2, "imgDone").IsVisible());
  EXPECT_FALSE(day(3, "btnDo").IsEnabled()) << "tomorrow";
}

}  // namespace
