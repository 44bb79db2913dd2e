/*
 * Plays both offers through their windows and messages. The first test pays and claims against the
 * local server, step by step from the first tier to a daily gift. The other two feed single
 * messages to the client instead, to reach states such as a day past the end of the list or an
 * offer that is about to end.
 */
#include "game/chongzhi/api.h"
#include "game/first_charge_gift/api.h"
#include "game/first_charge_gift/commands.h"
#include "game/first_charge_gift/first_charge_gift_cc.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/earned.h"

namespace {

const Earned tier{Pays(30), FirstChargeGiftCmd::kClaim, 1};
// All three tiers are claimed with 98 paid, which sets the day to 1 with nothing claimed on it.
// Midnight therefore leaves it at 1, and that gift is ready to be claimed.
const Earned day{[](SecondClient& role) {
                   role.player.Pay(98, 0);
                   for (int tier = 1; tier <= 3; ++tier) role.Send(FirstChargeGiftCmd::kClaim, tier);
                   role.player.Get<ServerCalendar>().ahead += 86400;
                   role.player.BeginDay();
                 },
                 FirstChargeGiftCmd::kClaimDay};

struct FirstChargeGiftTest : testing::Test {
  Game g{{"BagCtrl", "FirstChargeGiftCtrl"}};
  Player& player = g.UseRealm();
};

TEST_F(FirstChargeGiftTest, TiersAreClaimedOneAfterTheOtherAndThenAGiftADay) {
  bool offers = true;
  g.Stub(Chongzhi::GoToRechargeView, [&](bool, const std::string&, bool may) { offers = may; });
  g.Open("FirstChargeGift");
  EXPECT_EQ(g.Text("btnDo"), "前往充值");
  g.Press("btnDo");
  EXPECT_FALSE(offers) << "recharging must not lead back here";

  player.Pay(30, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("FirstChargeGiftAward"), 1);
  EXPECT_TRUE(FirstChargeGift::FinishCharge());
  const Value pet{{"type", 0}, {"id", 284}};
  const int64_t had = Count(player, pet);
  g.Press("btnDo");
  EXPECT_EQ(Count(player, pet), had + 10);
  g.Advance(1);
  EXPECT_EQ(g.Text("labTitle"), "累计充值30元") << "the next one that is left";
  g.Press("btnDo");
  // Together with the 30 from before this makes 98, enough for the third and last tier.
  player.Pay(68, 0);
  g.Advance(1);
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_FALSE(Feature::IsOpenByDef("FirstChargeGift"));

  // The window of the tiers is asked for, yet that of the daily gifts has to open.
  Feature::OpenViewByDef("FirstChargeGift");
  g.Advance(1);
  ASSERT_TRUE(Feature::IsOpenByDef("FirstChargeGift2"));
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_TRUE(g.Visible("imgDone"));
  EXPECT_EQ(g.Remind("FirstChargeGift2Award"), 0);
}

TEST_F(FirstChargeGiftTest, WhileTheOtherOfferRunsTheTiersCountAsClaimed) {
  auto& tiers = *FirstChargeGiftCC::Instance->GetOffer();
  EXPECT_FALSE(tiers.IsDone());
  g.Advance(2);
  EXPECT_FALSE(GameCondMgr::Instance->GetValue("CondId588")) << "its button would lead nowhere";
  g.Recv(ProtocolIDConst::Activity, 251, Char(1));
  EXPECT_TRUE(tiers.IsDone());
  EXPECT_FALSE(FirstChargeGift2CC::Instance->GetOffer()->HasAward()) << "no day was named yet";
  // Day 9 lies past the three daily gifts, so the last of them is shown.
  g.Recv(ProtocolIDConst::Activity, 252, Char(9), Char(0));
  EXPECT_EQ(FirstChargeGift2CC::Instance->GetShowIndex(), 3);
  g.Recv(ProtocolIDConst::Activity, 251, Char(0));
  EXPECT_FALSE(tiers.IsDone());
}

TEST_F(FirstChargeGiftTest, TheCountdownEndsWithTheOffer) {
  g.Recv(ProtocolIDConst::Misc2, 62, Int(2));
  g.Open("FirstChargeRemind");
  EXPECT_EQ(g.Text("labTime").substr(0, 3), "00:");
  g.Advance(3);
  EXPECT_FALSE(Feature::IsOpenByDef("FirstChargeRemind"));
}

}  // namespace
