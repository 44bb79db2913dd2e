/*
 * Runs the window of the daily gifts against the local realm: a payment of the right price and
 * type makes a gift claimable, a press claims it, and the window goes on to the next. The client's
 * own payments only raise a counter, so the tests pay through player.Pay. The last test hands a
 * message to the client directly.
 */
#include "game/charge_seven/api.h"
#include "game/chongzhi/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"

namespace {

// On that day the gift includes a beauty's keepsake.
const EventPage third_day{"ChargeSeven", Item(9110, 1), [](Player& player) { player.Pay(6, 2100); },
                          [](Game& g) { g.Press("btnDo"); }, 3};

struct ChargeSevenTest : testing::Test {
  Game g{{"BagCtrl", "AvatarManager", "MainuiCtrl", "ChargeSevenCtrl"}};
  Player& player = g.UseRealm();
  int payments = 0;
  ChargeSevenTest() {
    g.Stub(Chongzhi::Recharge, [this](int, int, auto) { ++payments; });
  }
};

TEST_F(ChargeSevenTest, AGiftIsPaidOnceEvenIfTheAnswerIsLate) {
  g.Open("ChargeSeven");
  EXPECT_EQ(g.Text("btnDo"), "前往充值");
  g.Press("btnDo");
  g.Advance(5);
  g.Press("btnDo");
  EXPECT_EQ(payments, 1);
  EXPECT_NE(g.Notices(), "");
  player.Get<ServerCalendar>().ahead += 30;  // the client uses the server's clock
  g.Advance(30);
  // 35 seconds after the first payment a press is no longer just refused, but a second payment
  // starts only after Ok.
  g.Press("btnDo");
  EXPECT_EQ(payments, 1) << "it asks first";
  g.Dialog().Ok();
  EXPECT_EQ(payments, 2);

  player.Pay(6, 2100);
  g.Advance(1);
  const Value box{{"type", 0}, {"id", 407}};
  const int64_t had = Count(player, box);
  EXPECT_TRUE(g.RedDot("btnDo"));
  EXPECT_EQ(g.Text("labTitle"), "第七天 充值即得好礼");
  g.Press("btnDo");
  EXPECT_EQ(Count(player, box), had + 1);
  g.Advance(1);
  EXPECT_EQ(g.Text("btnDo"), "前往充值") << "the next gift";
}

TEST_F(ChargeSevenTest, TheLastGiftIsAnnounced) {
  // Gifts begin on the second day, so row 6 is that of day 7, the realm's day here. Payments must
  // have the price and type of the realm's own day to buy anything.
  const Value today = Cfg("SevenDrawCfg")[6], gifts = today["DwarList"];
  for (const Value& gift : gifts)
    player.Pay(int(GlobalFunc::GetRmbValue(gift["needDrawZs"].Int())), int(today["nDrawType"].Int()));
  g.Open("ChargeSeven");
  // The check stands before each press, so a notice after any gift but the last would fail; the
  // one after the last is checked below.
  for (int left = int(gifts.Count()); left > 0; --left) {
    EXPECT_EQ(g.Notices(), "");
    g.Press("btnDo");
    g.Advance(1);
  }
  EXPECT_NE(g.Notices().find("获得"), std::string::npos) << g.Notices();
}

TEST_F(ChargeSevenTest, TheWindowFliesToItsButtonEachTime) {
  // The second round shows that the flight leaves the window fit to be opened and closed again.
  for (int i = 0; i < 2; ++i) {
    g.Open("ChargeSeven");
    g.Click("btnDo");
    g.Click("btn_close_window");
    EXPECT_TRUE(Feature::IsOpenByDef("ChargeSeven")) << "it is on its way";
    g.Advance(1);
    EXPECT_FALSE(Feature::IsOpenByDef("ChargeSeven"));
  }
}

TEST_F(ChargeSevenTest, ADayWithoutGiftsIsDone) {
  EXPECT_FALSE(ChargeSeven::IsGotAll());
  // Day 8 with a list of no states.
  g.Recv(ProtocolIDConst::Misc2, 110, UChar(8), UChar(0));
  EXPECT_TRUE(ChargeSeven::IsGotAll());
}

}  // namespace
