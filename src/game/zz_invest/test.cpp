/*
 * Plays the investment window against the local realm: buying a plan, claiming its awards and
 * watching the labels, the red dot and the open state. Payments go through a stub that pays the
 * realm directly, and days pass by moving its calendar. The first and last tests also feed in
 * server messages by hand.
 */
#include "game/chongzhi/api.h"
#include "game/zz_invest/api.h"
#include "net/messages/system_0.h"
#include "realm/calendar.h"
#include "tests/game.h"

namespace {

struct ZZInvestTest : testing::Test {
  Game g{{"BagCtrl", "ZZInvestCtrl"}};
  Player& player = g.UseRealm();
};

TEST_F(ZZInvestTest, APlanIsForSaleAgainAfterItsLastAward) {
  g.Stub(Chongzhi::Recharge, [this](int money, int type, auto) { player.Pay(money, type); });
  g.Open("ZZInvest");
  Node first = g.Row("phList", 1);
  EXPECT_EQ(g.Text(first["btnDo"]), "投资68RMB");
  g.Press(first["btnDo"]);
  g.Advance(1);
  // Of five awards none is claimed yet: 5 - 1 + 1 = 5. Claiming the first leaves 4.
  EXPECT_EQ(g.Text(first["labLeft"]), "剩余 5 天");
  g.Press(first["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(g.Text(first["labLeft"]), "剩余 4 天");
  EXPECT_TRUE(first["imgDone"].IsVisible());

  // Jumps to day 5 with its award unclaimed; the next message claims it and ends the plan.
  g.Recv(ProtocolIDConst::Misc2, 211, UChar(1), UChar(1), UChar(5), UChar(0));
  g.Recv(ProtocolIDConst::Misc2, 210, UChar(1), UChar(5));
  g.Advance(1);
  EXPECT_EQ(g.Text(first["btnDo"]), "投资68RMB");
}

TEST_F(ZZInvestTest, TappingOnAfterTheLastAwardPaysForNoOtherPlan) {
  int payments = 0;
  g.Stub(Chongzhi::Recharge, [&](int money, int type, auto) { ++payments, player.Pay(money, type); });
  g.Open("ZZInvest");
  const Node button = g.Row("phList", 1)["btnDo"];
  g.Press(button);
  for (int day = 1; day < 5; ++day) {
    g.Advance(1);
    g.Press(button);
    // Moves the calendar on by one day of 86400 seconds. The heartbeat gives the realm a chance to
    // notice.
    player.Get<ServerCalendar>().ahead += 86400;
    player.Recv(CSHeartBeatReq().msg_type, "");
  }
  g.Advance(2);
  // The first tap claims day 5, after which the same button sells the plan. The quick taps that
  // follow must not buy it.
  for (int i = 0; i < 5; ++i) g.Tap(button), g.Advance(0.4);
  EXPECT_EQ(g.Text(button), "投资68RMB");
  EXPECT_EQ(payments, 1);
}

TEST_F(ZZInvestTest, AnAwardWaitsUntilItIsClaimed) {
  g.Stub(Chongzhi::Recharge, [this](int money, int type, auto) { player.Pay(money, type); });
  g.Open("ZZInvest");
  Node first = g.Row("phList", 1);
  g.Press(first["btnDo"]);
  for (const char* left : {"剩余 5 天", "剩余 4 天"}) {
    // Two days pass without a claim, and the days left must not shrink.
    for (int day : {1, 2}) {
      player.Get<ServerCalendar>().ahead += 86400;
      player.Recv(CSHeartBeatReq().msg_type, "");
      g.Advance(1);
      EXPECT_EQ(g.Text(first["labLeft"]), left) << "day " << day;
    }
    g.Press(first["btnDo"]);
  }
}

TEST_F(ZZInvestTest, HasARedDotUntilTheWindowWasOpened) {
  g.Advance(2);
  EXPECT_EQ(g.Remind("ZZInvest"), 1);
  g.Open("ZZInvest");
  g.Advance(2);
  EXPECT_EQ(g.Remind("ZZInvest"), 0);
  EXPECT_TRUE(ZZInvest::IsIng());
  // 1 closes the sale, and no plan was bought.
  g.Recv(ProtocolIDConst::Misc2, 212, Char(1));
  EXPECT_FALSE(ZZInvest::IsIng());
}

}  // namespace
