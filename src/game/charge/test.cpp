/*
 * Plays recharges through the local realm and checks both the sums and days it keeps and the pages
 * the client shows. Pay feeds the player's Charge record, Advance lets the client catch up, and
 * presses on rows send claims whose awards are then counted in the bag. Some tests skip the
 * payment and hand server messages straight to the client by Recv. A new day needs two steps: the
 * realm's calendar is moved ahead, then a heartbeat is sent.
 */
#include "game/charge/charge_cc.h"
#include "game/charge/combine_succession_cc.h"
#include "game/charge/commands.h"
#include "game/chongzhi/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/charge.h"
#include "realm/sale.h"
#include "tests/earned.h"
#include "tests/game.h"

namespace {

const Earned today{Pays(6), ChargeCmd::kClaimToday, 1};
const Earned first{Pays(6), ChargeCmd::kClaimFirst, 1};
const Earned day{Pays(6), ChargeDaysCmd::kClaim, 1, 1};
const Earned merged_day{Pays(6), CombineDaysCmd::kClaimFirst, 1, 1};
const Earned further_day{Pays(648), CombineDaysCmd::kClaimFurther, 1, 1};

constexpr int kOther = 12;
// Returning true takes the payment as a purchase, so it adds no diamonds. It matches by type
// alone, whatever the price.
const Sale other{[](Player&, int, int type) { return type == kOther; }};

struct ChargeRewardTest : testing::Test {
  Game g{{"BagCtrl", "ChargeRewardCtrl"}};
  Player& player = g.UseRealm();
  int64_t Has(int id) { return Count(player, {{"type", 0}, {"id", id}}); }
  // The clock moves by a day in seconds before the heartbeat, so that the realm handles the
  // message on the new date. The last Advance lets the client show what the realm answered.
  void NextDay() {
    player.Get<ServerCalendar>().ahead += 86400;
    player.Recv(CSHeartBeatReq().msg_type, "");
    g.Advance(1);
  }
};

TEST_F(ChargeRewardTest, CountsEachPaymentOnceAndByTheDay) {
  const Charge& charge = player.Get<Charge>();
  const double had = player.attrs[OBJ_ATTR::ACTOR_DIAMOND];
  player.Pay(6, 0);
  player.Pay(30, kOther);  // buys something else
  player.Pay(-5, 0);
  // Only the first payment buys diamonds, 6 * 100. The 30 went to the sale above, and the negative
  // payment changes nothing.
  EXPECT_EQ(player.attrs[OBJ_ATTR::ACTOR_DIAMOND] - had, 600);
  // The record counts what was paid, whatever it bought: (6 + 30) * 100 = 3600.
  EXPECT_EQ(std::tuple(charge.total, charge.Today(player)), std::tuple(3600, 3600));
  EXPECT_EQ(OtherData::Instance->GetTotalChargedDiamond(), 3600);

  auto& calendar = player.Get<ServerCalendar>();
  calendar.ahead = 86400;
  player.Recv(CSHeartBeatReq().msg_type, "");
  EXPECT_EQ(charge.Today(player), 0);
  player.Pay(1, 0);
  // The second day has only 100, so two days have a payment, one reaches 3600, and one is left
  // when counting starts today.
  EXPECT_EQ(std::tuple(charge.CountDays(0), charge.CountDays(3600), charge.CountDays(0, calendar.Today())),
            std::tuple(2, 1, 1));
}

TEST_F(ChargeRewardTest, ATierCanBeClaimedOnceADay) {
  int led = 0;
  // The stub stands for the recharge page, so a press on a tier that isn't reached yet can be
  // counted.
  g.Stub(Chongzhi::GoToRechargeView, [&](bool, const std::string&, bool) { ++led; });
  g.Open("ChargeEveryDay#Daily");
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labCount"]), "(0/6)");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(led, 1);
  EXPECT_EQ(g.Remind("ChargeEveryDay"), 0);

  // 30 reaches the tiers of 6 and of 30, so the second row is claimable as well.
  player.Pay(30, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("ChargeEveryDay"), 1);
  EXPECT_TRUE(g.RedDot(g.Row("phList", 2)["btnDo"]));
  const int64_t stones = Has(276);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(Has(276), stones + 10);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labTitle"]), "30元");  // claimed tiers come last
  EXPECT_FALSE(g.Row("phList", 6)["btnDo"].IsVisible());
  // Sent past the page, whose button is hidden by now: the realm itself has to refuse a second
  // claim.
  player.Recv(MsgType(ProtocolIDConst::Misc, 88), Body(UChar(1)).Bytes());
  EXPECT_EQ(Has(276), stones + 10);

  NextDay();
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labCount"]), "(0/6)");
  // 10 were claimed by hand for the tier of 6, and the tier of 30 left open adds the other 30.
  EXPECT_EQ(Has(276), stones + 40) << "yesterday's unclaimed awards are paid automatically";
  // Nothing was paid on this day, so its end must add nothing, nor pay the earlier awards again.
  NextDay();
  EXPECT_EQ(Has(276), stones + 40);
}

TEST_F(ChargeRewardTest, EachDayCountsOnceForEveryGradeThatItReaches) {
  player.Pay(30, 0);
  g.Open("ChargeEveryDay#Succession");
  g.Advance(1);
  Node first = g.Row("phList", 1);
  EXPECT_EQ(g.Text(first["labTitle"]), "累计1天");
  g.Press(first["btnDo"]);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["btnDo"]), "未达成") << "today counts already";
  NextDay();
  // A new day has begun without a payment, so the button offers to recharge instead of saying that
  // the grade isn't reached.
  EXPECT_EQ(g.Text(g.Row("phList", 1)["btnDo"]), "充值");
  player.Pay(1, 0);
  g.Advance(1);
  EXPECT_EQ(g.Text(g.Row("phList", 1)["btnDo"]), "领取");
  Feature::CloseViewByDef("ChargeEveryDay");
  // Today's payment of 1 is below the lowest daily tier of 6, so the daily page has nothing to
  // give and the succession page is chosen.
  g.Open("ChargeEveryDay");
  EXPECT_TRUE(Feature::IsOpenByDef("ChargeEveryDay#Succession")) << "where there is something to claim";
  EXPECT_EQ(g.Remind("SuccessionCharge"), 1);
}

TEST_F(ChargeRewardTest, FurtherGradesOfAMergeKeepTheirBitsApart) {
  auto& cc = *CombineSuccessionCC::Instance;
  g.Recv(ProtocolIDConst::Misc2, 196, UChar(1));
  g.Recv(ProtocolIDConst::Misc2, 197, UChar(1), UShort(3), UShort(6));
  // Grade 3 is the first of the further table, after the kFirstMergedGrades. The mask 6 has bits 1
  // and 2 set, so tiers 1 and 2 are claimed and tier 3 isn't; bit 0 belongs to no tier.
  const auto counted = cc.GetTypeInfo(3);
  EXPECT_EQ(std::tuple(counted.day, counted.claimed[1], counted.claimed[2], counted.claimed[3]),
            std::tuple(3, 1, 1, 0));
  EXPECT_FALSE(cc.GetExtraAward(3, 1));
  g.Day(9, 1, 2);
  EXPECT_TRUE(cc.GetExtraAward(3, 1));
  EXPECT_FALSE(cc.GetExtraAward(1, 1)) << "only with the second version";
  // This message switches the first grades to that version; grade 3 had its extra award without
  // it.
  g.Recv(ProtocolIDConst::Misc2, 194, UChar(1));
  EXPECT_TRUE(cc.GetExtraAward(1, 1));
}

// From the second merge on there are extra awards.
TEST_F(ChargeRewardTest, EachMergeRestartsItsGrades) {
  auto& calendar = player.Get<ServerCalendar>();
  for (int merges : {1, 2}) {
    // The calendar is complete before the heartbeat, so the realm sees the new date and the merge
    // together.
    calendar.ahead += 86400;
    calendar.merges = merges;
    calendar.SetMergedDays(1);
    player.Recv(CSHeartBeatReq().msg_type, "");
    player.Pay(198, 0);
    g.Advance(1);
    g.Open("ChargeEveryDay#CombineSuccession");
    Feature::FlushOpenByDef("ChargeEveryDay#CombineSuccession", 0, "select", Value::List({3}));
    g.Advance(0.5);
    EXPECT_TRUE(g.Text("richTime").starts_with("今日剩余")) << "the grades go on tomorrow";
    const int64_t stones = Has(276), more = Has(562);
    g.Press(g.Row("phList", 1)["btnDo"]);
    // Item 276 comes in full after both merges, as the claims start anew. Item 562 is the extra
    // award: 1 - 1 = 0 after the first merge, 2 - 1 = 1 after the second.
    EXPECT_EQ(std::pair(Has(276), Has(562)), std::pair(stones + 15, more + merges - 1));
  }
}

// A grade with many days must not shift the next one.
TEST_F(ChargeRewardTest, GradesOfAMergeCountManyDays) {
  // The message has the number of grades, then for each grade its days and one claim state per
  // day. Grade 1 has 20 days, so its 20 states must be passed over to find the 2, 1, 0 of grade 2.
  Body states{Char(2), Char(20)};
  for (int day = 1; day <= 20; ++day) states.Add(Char(1));
  states.Add(Char(2)), states.Add(Char(1)), states.Add(Char(0));
  g.Recv(ProtocolIDConst::Misc2, 147, states);
  const auto counted = CombineSuccessionCC::Instance->GetTypeInfo(2);
  EXPECT_EQ(std::tuple(counted.day, counted.claimed[1], counted.claimed[2]), std::tuple(2, 1, 0));
}

TEST_F(ChargeRewardTest, TheInvitationShowsTheLowestTierLeftAndClosesAfterTheLast) {
  g.Advance(1);
  // The low byte has the tiers reached, the next one those claimed: 7 and 3 leave only the third
  // tier to claim. With 7 and 7 below nothing is left.
  g.Recv(ProtocolIDConst::Misc, 92, UInt(7 | 3 << 8));
  g.Open("ChargeFirst");
  EXPECT_EQ(g.Text("labTitle"), "首次累充98元");
  EXPECT_TRUE(g.RedDot("btnDo"));
  g.Recv(ProtocolIDConst::Misc, 92, UInt(7 | 7 << 8));
  g.Advance(1);
  EXPECT_FALSE(Feature::IsOpenByDef("ChargeFirst"));
}

TEST_F(ChargeRewardTest, ServersCanSetAnyChannelExceptDev) {
  SPID = "start";
  OR_SPID = "";
  // Row 9 gets the name dev so that the loop includes a channel that must be refused.
  Cfg("CLIENT_GAME_GLOBAL_CFG")["ID_TO_SPID"].Set(9, "dev");
  for (int channel : {1, 9, 77}) g.Recv(ProtocolIDConst::Misc, 89, UInt(0), UInt(0), UChar(channel));
  // SPID takes the name of a channel and OR_SPID keeps the value from before; dev may show up in
  // neither.
  EXPECT_EQ(SPID + " " + OR_SPID, "velmo start");
}

}  // namespace
