/*
 * Plays the packs through the window against the local server, with the payment stubbed, and
 * checks titles, reminders and what lands in the bag. The last test feeds marks by hand instead.
 * Each test starts with a fresh game and player from the fixture.
 */
#include "game/chongzhi/api.h"
#include "game/direct_purchase/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"

namespace {

struct DirectPurchaseTest : testing::Test {
  Game g{{"BagCtrl", "DirectPurchaseCtrl"}};
  Player& player = g.UseRealm();
  // Each title is followed by a space, so the expected strings end in one too.
  std::string Titles() {
    std::string all;
    for (int slot = 1; slot <= 3; ++slot) all += g.N({"phPos", slot})["labTitle"].GetText() + " ";
    return all;
  }
};

TEST_F(DirectPurchaseTest, APackIsPaidForAndClaimedOnce) {
  g.Stub(Chongzhi::Recharge, [this](int money, int type, auto) { player.Pay(money, type); });
  g.Advance(1);
  EXPECT_EQ(g.Remind("DirectPurchase"), 1);
  g.Open("DirectPurchase");
  EXPECT_EQ(Titles(), "每日免费 6元礼包 30元礼包 ");
  g.Press(g.N("phPos1")["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(Titles(), "6元礼包 30元礼包 68元礼包 ");
  EXPECT_EQ(g.Remind("DirectPurchase"), 0);

  const Value box{{"type", 0}, {"id", 408}};
  const int64_t had = Count(player, box);
  Node first = g.N("phPos1");
  // This press only pays, so the bag stays as it was; the next one claims.
  g.Press(first["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(Count(player, box), had);
  g.Press(first["btnDo"]);
  g.Advance(1);
  EXPECT_EQ(Count(player, box), had + 1);
  EXPECT_TRUE(first["imgDone"].IsVisible());
  // A claim sent again by hand gives nothing, as the pack is already taken.
  player.Recv(MsgType(ProtocolIDConst::Misc, 216), Body(UChar(2)).Bytes());
  EXPECT_EQ(Count(player, box), had + 1);
}

TEST_F(DirectPurchaseTest, WhoTapsOnAfterTheFreePackPaysNothing) {
  int paid = 0;
  g.Stub(Chongzhi::Recharge, [&](int, int, auto) { ++paid; });
  g.Open("DirectPurchase");
  // The same button carries the free pack first and a priced one after the claim.
  const Node button = g.N("phPos1")["btnDo"];
  g.is_slow = true;
  g.Click(button);
  g.Advance(1.1);
  g.Tap(button);
  g.is_slow = false;
  // Taps 0.6 s apart must not pay; after a pause of 1 s one does.
  for (int i = 0; i < 4; ++i) g.Advance(0.6), g.Tap(button);
  EXPECT_EQ(paid, 0);
  g.Advance(1);
  g.Tap(button);
  EXPECT_EQ(paid, 1);
}

TEST_F(DirectPurchaseTest, TheNextFreePackShowsAtMidnight) {
  g.Open("DirectPurchase");
  g.Press(g.N("phPos1")["btnDo"]);
  g.Open("DirectPurchase");
  EXPECT_EQ(Titles(), "6元礼包 30元礼包 68元礼包 ");
  // The calendar jumps a day of 86400 s before the next heartbeat comes in.
  player.Get<ServerCalendar>().ahead += 86400;
  player.Recv(CSHeartBeatReq().msg_type, "");
  g.Advance(1);
  EXPECT_EQ(Titles(), "每日免费 6元礼包 30元礼包 ");
}

TEST_F(DirectPurchaseTest, TheFifthPackTakesThePlaceOfTheFourth) {
  g.Recv(ProtocolIDConst::Misc, 216, Int(0), Int(1 << 1 | 1 << 4));
  g.Open("DirectPurchase");
  EXPECT_EQ(Titles(), "6元礼包 30元礼包 128元礼包 ");
  EXPECT_FALSE(DirectPurchase::IsDone());
  // 62 is 2 + 4 + 8 + 16 + 32, bits 1 to 5: all five packs are claimed.
  g.Recv(ProtocolIDConst::Misc, 216, Int(0), Int(62));
  EXPECT_TRUE(DirectPurchase::IsDone());
}

}  // namespace
