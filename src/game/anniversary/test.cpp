/*
 * Checks the festival's offers from the page to the bag. Two tests play the server themselves by
 * feeding in diamonds and purchase counts, to fix the order in which messages arrive. The others
 * run against the local server, where they move the calendar and begin a new day by hand. The
 * constants at the top describe further pages by the item each has to bring.
 */
#include "core/require.h"
#include "game/anniversary/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/reward/offer.h"

using enum OBJ_ATTR::Key;

namespace {

const EventPage pack{"Anniversary#Buy", Item(408, 1), nullptr, [](Game& g) {
                       for (int press = 0; press < 2; ++press)
                         g.Press(g.Row("phList", 1)["btnDo"]);  // pays, claims
                     }};
const EventPage collection{"Anniversary#Collect", Item(277, 10)};  // a new role has enough for one
const EventPage tier{"Anniversary#Charge", Item(14961, 5), Pays(6)};
const EventPage line{"Anniversary#Charge2", Item(14961, 1), Pays(6)};

struct AnniversaryTest : testing::Test {
  Game g{{"BagCtrl", "ChatCtrl", "SysActivityCC", "AnniversaryCtrl"}};
  int SentBuys() const { return g.SentCount(AnniversaryCmd::kBuyBargain); }
  // Plays the server's answer for a table with a single bargain.
  void TellBought(int times) { g.Recv(AnniversaryCmd::kBargains, Lot<UChar>{UChar(times)}); }
};

// The diamonds are updated before the number of purchases.
TEST_F(AnniversaryTest, ASecondPressDoesNotBuyTheNextStep) {
  g.Role(ACTOR_DIAMOND, 1000);
  Offer* bargains = Offer::OfView("Anniversary#SnapUp");
  bargains->Press(1);
  // The first step costs 100. The lower balance alone must not free the button, since the page
  // still shows the old step; the count from TellBought does.
  g.Role(ACTOR_DIAMOND, 900);
  bargains->Press(1);
  EXPECT_EQ(SentBuys(), 1);
  TellBought(1);
  bargains->Press(1);
  EXPECT_EQ(SentBuys(), 2);
}

TEST_F(AnniversaryTest, OffersToRechargeIfDiamondsAreLacking) {
  // One diamond short of the first step, so a dialog has to appear and no request may leave.
  g.Role(ACTOR_DIAMOND, 99);
  Offer::OfView("Anniversary#SnapUp")->Press(1);
  g.Advance(0.5);
  EXPECT_TRUE(g.HasDialog());
  EXPECT_EQ(SentBuys(), 0);
}

TEST_F(AnniversaryTest, ABargainLeadsFromStepToStepUntilItIsSoldOut) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 5000);
  g.Advance(1);
  g.Open("Anniversary#SnapUp");
  std::string names;
  for (int step = 0; step < 3; ++step) {
    // The title is read before the press, so the three names are those of the steps about to be
    // bought.
    names += g.Row("phList", 1)["labTitle"].GetText() + " ";
    g.Press(g.Row("phList", 1)["btnDo"]);
  }
  EXPECT_EQ(names, "强化补给 强化珍藏 强化盛宴 ");
  // The first step costs 100, which leaves 1100 for the other two.
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 5000 - 1200);
  EXPECT_TRUE(g.Row("phList", 1)["imgDone"].IsVisible());
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsVisible());
}

TEST_F(AnniversaryTest, TheShopSellsEachItemOnceAndCanBeRefreshed) {
  Player& player = g.UseRealm();
  player.SetAttr(ACTOR_DIAMOND, 5000);
  g.Advance(1);
  g.Open("Anniversary#Shop");
  const Node first = g.Row("phList", 1);
  // The goods are drawn at random, so the item is read from the page instead of being fixed here.
  const int item = g.Item(first["phItem"]);
  const int64_t had = g.Count(item);
  g.Press(first["btnDo"]);
  EXPECT_GT(g.Count(item), had);
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsVisible());
  // Read after the purchase, so that the difference below is the price of the refresh alone.
  const double left = player.attrs[ACTOR_DIAMOND];
  g.Press("btnRefresh");
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], left - 58);
  EXPECT_TRUE(g.Row("phList", 1)["btnDo"].IsVisible());
  // The purchase was meant for the goods before the refresh. Just the second 58 may be missing, or
  // the player would have paid for something not yet seen.
  g.PressBoth("btnRefresh", g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], left - 2 * 58) << "what has come instead";
}

TEST_F(AnniversaryTest, AFullBagIsGivenAsTheReason) {
  Player& player = g.UseRealm();
  g.Advance(1);
  // Exactly as many cells as items leaves no free one.
  player.Get<Bag>().cells = int(player.Get<Bag>().items.size());
  g.Open("Anniversary#Collect");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Notices(), "背包空间不足");
}

TEST_F(AnniversaryTest, APaidPackIsDeliveredAtMidnight) {
  constexpr int kLastDay = 11;  // of the festival
  Player& player = g.UseRealm();
  auto& calendar = player.Get<ServerCalendar>();
  // Day 11 is the last, so the next day lies outside the festival and the delivery has to work
  // there too.
  calendar.SetOpenDays(kLastDay);
  player.BeginDay();
  // Paid but not claimed, which leaves the pack to BeginDay.
  player.Pay(6, 2601);
  g.Advance(1);
  const int64_t had = g.Count(408);
  calendar.ahead += 86400;
  // The second round shows that the pack is not delivered again: the count rises by one, not by
  // two.
  for (int times = 0; times < 2; ++times) player.BeginDay(), g.Advance(1);
  EXPECT_EQ(g.Count(408), had + 1);
}

TEST_F(AnniversaryTest, APaymentAfterTheFestivalGivesDiamonds) {
  constexpr int kOver = 12;  // first day after the festival
  Player& player = g.UseRealm();
  player.Get<ServerCalendar>().SetOpenDays(kOver);
  player.BeginDay();
  const double had = player.attrs[ACTOR_DIAMOND];
  // The same payment that buys a pack during the festival finds none on day 12 and has to turn
  // into diamonds.
  player.Pay(6, 2601);
  EXPECT_GE(player.attrs[ACTOR_DIAMOND], had + 6 * COMMON_CONSTS::RMB_DIAMOND);
}

TEST_F(AnniversaryTest, RechargingOnSeveralDaysGivesAnExtraAward) {
  Player& player = g.UseRealm();
  g.Advance(1);
  g.Open("Anniversary#Charge");
  const int64_t had = g.Count(408);
  for (int day = 1; day <= 3; ++day) {
    player.Pay(6, 0);
    g.Advance(1);
    EXPECT_EQ(g.Text(g.Row("phMore", 1)["labCount"]), "(" + std::to_string(day) + "/3)");
    // Leaves before the day changes, so the award is claimed on the third day itself.
    if (day == 3) break;
    player.Get<ServerCalendar>().ahead += 86400;
    // Moving the clock is not enough: the server handles the new day when BeginDay is called.
    player.BeginDay();
  }
  g.Press(g.Row("phMore", 1));
  EXPECT_EQ(g.Count(408), had + 3);
}

}  // namespace
