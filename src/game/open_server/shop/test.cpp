/*
 * Runs the shop pages against a local server in the same process: the tests open a page, press its
 * buttons and compare the player's money and items before and after. Some feed the client a
 * message directly, to put it in a state that the server wouldn't send at that moment. Most of the
 * care goes into timing, such as presses between a message and the redraw, or a day that changes
 * while a page is open. Calls of Advance therefore belong to the conditions being tested and
 * aren't mere waiting.
 */
#include "game/limit_award/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/render_unit.h"
#include "ui/reward/offer_tabs.h"
#include "ui/rich_text/rich_text_util.h"

using enum OBJ_ATTR::Key;

namespace {

const auto is_rich = [](Player& player) { player.SetAttr(ACTOR_DIAMOND, 100000); };
const auto press = [](Game& g) { g.Press("btnDo"); };

// This page has a single button for the chosen pack instead of one in each row, so it brings its
// own press.
const EventPage gift{"OpenServer#Gift", Item(284, 5), is_rich, press};
const EventPage bargain{"OpenServer#Preferential", Item(277, 40), is_rich};
const EventPage look{"OpenServer#Fashion", Item(14872, 1), is_rich};
const EventPage ring{"OpenServer#RingGift", Item(10261, 10), is_rich};
// Each press buys one step of the pack, so the award is complete after three of them.
const EventPage pack{"OpenServer#Discount", Item(277, 60), is_rich, [](Game& g) {
                       for (int step = 0; step < 3; ++step) g.Press(g.Row("phList", 1)["btnDo"]);
                     }};
// The first pack is free, so the player needs no money.
const EventPage benefit{"OpenServer#Benefit", Item(277, 20)};

struct OpenServerShops : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "EquipGiftCtrl", "NobilityCtrl", "DestinyCtrl", "HolyEquipCtrl",
          "OpenServerCtrl"}};
  Player& player = g.UseRealm();
  // Adds both kinds of diamonds, so that a price can be measured whichever of them paid it.
  double Has() { return player.attrs[ACTOR_DIAMOND] + player.attrs[ACTOR_BIND_DIAMOND]; }
};

TEST_F(OpenServerShops, APackDisappearsAfterItsLastStep) {
  is_rich(player);
  g.Advance(1);
  g.Open("OpenServer#Gift");
  EXPECT_EQ(g.Text("labTitle"), "新手礼包（1/1）");
  g.Press("btnDo");
  EXPECT_EQ(g.Text("labTitle"), "强化礼包（1/3）");
  g.Press("btnDo");
  EXPECT_EQ(g.Text("labTitle"), "强化礼包（2/3）");
  // Buys steps 2 and 3. The finished pack leaves the list and the next one is shown.
  for (int step = 2; step <= 3; ++step) g.Press("btnDo");
  EXPECT_EQ(g.Text("labTitle"), "羽魂礼包（1/3）");
}

TEST_F(OpenServerShops, TheChosenPackStaysChosenWhenOthersGo) {
  const auto tell = [&](int first, int third) {
    // The first number is the length of the list, followed by the bought steps of packs 1 to 5;
    // the test varies the first and the third.
    g.Recv(ProtocolIDConst::Misc2, 47, UChar(5), UChar(first), UChar(0), UChar(third), UChar(0), UChar(0));
    g.Advance(1);
    return g.Text("labTitle");
  };
  g.Advance(1);
  g.Open("OpenServer#Gift");
  g.Click(g.Row("phPick", 3));
  EXPECT_EQ(g.Text("labTitle"), "羽魂礼包（1/3）");
  // Pack 1 is finished and leaves, so the chosen pack moves from row 3 to row 2 and must still be
  // the one shown.
  EXPECT_EQ(tell(1, 1), "羽魂礼包（2/3）");
  EXPECT_EQ(tell(1, 3), "强化礼包（1/3）") << "sold: the first is there for it";
}

TEST_F(OpenServerShops, APressBuysNoPackThatIsNotShownYet) {
  is_rich(player);
  g.Advance(1);
  g.Open("OpenServer#Gift");
  const auto tell = [&](int first) {
    g.Recv(ProtocolIDConst::Misc2, 47, UChar(5), UChar(first), UChar(0), UChar(0), UChar(0), UChar(0));
  };
  // Pack 1 is now sold in the data, but without an Advance the page still shows it. Row 1 already
  // means pack 2, so the click must send nothing.
  tell(1);
  g.Click("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc2, 41), 0);

  const Value packs = Cfg("SportsActivityCfg")["openGift"];
  Value second = packs[2]["awardLists"][1];
  // Gives pack 2 the price of pack 1, so that comparing prices alone couldn't tell that the row
  // has changed.
  second.Set("consume", packs[1]["awardLists"][1]["consume"]);
  tell(0);
  g.Advance(1);
  g.Click(g.Row("phPick", 1));
  g.Advance(1);
  tell(1);
  g.Click("btnDo");
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc2, 41), 0) << "for the same price";
}

TEST_F(OpenServerShops, TheLinkOfALimitTipOpensTheMatchingPack) {
  g.Advance(1);
  Ref<XRichText> tip = XUI::CreateRichText(0, 0, 600, 30);
  RenderUnit::Instance->AddUi(tip);
  RichTextUtil::ParseRichText(*tip, LimitAward::GetTip(LimitAward::TrainingRoom));
  tip->layoutNow();
  // The link is the last piece of the laid out text, which is why the layout has to be done first.
  Node(tip->getChildren().back()).Click();
  g.Advance(0.5);
  g.Open("OpenServer#Gift");
  EXPECT_EQ(g.Text("labTitle"), "羽魂礼包（1/3）");
}

TEST_F(OpenServerShops, EachMergeResetsTheBenefitPacks) {
  for (int merges : {1, 2}) {
    player.Get<ServerCalendar>().merges = merges;
    // Gives merge ages of 2 days and then 1, so the second merge has a different time. The
    // purchases are reset by that difference, not by the number of merges.
    player.Get<ServerCalendar>().SetMergedDays(3 - merges);
    player.BeginDay();
    g.Open("OpenServer#Benefit");
    const int64_t had = g.Count(277);
    g.Press(g.Row("phList", 1)["btnDo"]);
    EXPECT_EQ(g.Count(277), had + 20);
  }
}

TEST_F(OpenServerShops, QuickPressesAfterTheFreePackBuyTheOneUnderTheFinger) {
  is_rich(player);
  g.Advance(1);
  g.Open("OpenServer#Benefit");
  // Both buttons are looked up before the first tap, so the later taps go to the same button
  // although the list moves.
  const Node free = g.Row("phList", 1)["btnDo"], second = g.Row("phList", 2)["btnDo"];
  g.Advance(1.02);
  g.Tap(free), g.Advance(0.65);  // the others appear, and the list scrolls
  const double had = Has();
  for (int press = 0; press < 2; ++press) g.Tap(second), g.Advance(0.3);
  EXPECT_EQ(had - Has(), 400);
}

// Tomorrow's bargains can't be bought yet, and the free gift needs certain purchases.
TEST_F(OpenServerShops, TheBargainsOfADayBringAGift) {
  is_rich(player);
  auto& calendar = player.Get<ServerCalendar>();
  calendar.SetOpenDays(2);
  player.BeginDay();
  // The client has its own day, so it is set apart from the server's calendar; the two have to
  // agree here.
  g.Day(2, 1, 1);
  g.Advance(1);
  g.Open("OpenServer#Preferential");
  OfferTabs* days = OfferTabs::OfView("OpenServer#Preferential");
  // On day 2 the tabs reach up to tomorrow, which can be looked at but is refused.
  EXPECT_EQ(days->GetTabs(), (std::vector{1, 2, 3}));
  EXPECT_TRUE(days->GetRefusal(3));
  constexpr int kFree = 7;
  const int64_t had = g.Count(407);
  g.Press(g.Row("phList", kFree)["btnDo"]);
  EXPECT_EQ(g.Notices(), "购买指定的礼包后方可领取");
  // The three purchases come first because they unlock the free gift in row 7, which was refused
  // just before.
  for (int row : {1, 2, 3, kFree}) g.Press(g.Row("phList", row)["btnDo"]);
  EXPECT_EQ(g.Count(407), had + 2);

  calendar.SetOpenDays(3);  // the page is still open
  player.BeginDay();
  g.Day(3, 1, 1);
  g.Advance(1);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(days->GetOffer(3)->State(1), REWARD_STATE::GOT) << "it shows today's bargains";

  calendar.SetOpenDays(6);  // other sets, counted from 1 again
  player.BeginDay();
  g.Day(6, 1, 1);
  g.Advance(1);
  // Day 6 starts the later sets, so the days before it are gone. The offers are still found by the
  // day of the server, although messages now call it day 1.
  EXPECT_EQ(days->GetTabs(), (std::vector{6, 7}));
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(days->GetOffer(6)->State(1), REWARD_STATE::GOT);
}

TEST_F(OpenServerShops, ABargainBoughtAtMidnightHasTheShownPrice) {
  is_rich(player);
  auto& calendar = player.Get<ServerCalendar>();
  calendar.SetOpenDays(5);
  player.BeginDay();
  g.Day(5, 1, 1);
  g.Advance(1);
  g.Open("OpenServer#Preferential");
  const Offer& first = *OfferTabs::OfView("OpenServer#Preferential")->GetOffer(1);
  const int64_t price = first.GetConfig().cost(1)["count"].Int();
  const double had = Has();
  // Moves the server alone to the next day, in seconds. The client still counts from the early
  // sets, so its day 1 must be sold at the price read above and not be taken for day 6.
  calendar.ahead += 86400;
  first.GetConfig().claim(1);
  g.Advance(0.01);
  EXPECT_EQ(had - Has(), price);
}

TEST_F(OpenServerShops, SomePacksAreForNobles) {
  is_rich(player);
  g.Advance(1);
  g.Open("OpenServer#RingGift");
  const double had = Has();
  g.Press(g.Row("phList", 3)["btnDo"]);
  // The refusal must show a notice and leave the money alone; after the rise in rank the same
  // button sells the pack.
  EXPECT_NE(g.Notices(), "");
  EXPECT_EQ(Has(), had);
  player.Recv(MsgType(ProtocolIDConst::VIP, 5), Body(Char(2), Char(2)).Bytes());  // the next rank
  g.Advance(1);
  const double left = Has();
  g.Press(g.Row("phList", 3)["btnDo"]);
  EXPECT_EQ(Has(), left - 1888);
}

TEST_F(OpenServerShops, EachPurchaseHasTheNextPriceUntilAllAreSold) {
  is_rich(player);
  g.Advance(1);
  g.Open("OpenServer#Discount");
  std::vector<double> prices;
  for (int step = 0; step < 3; ++step) {
    const double had = Has();
    g.Press(g.Row("phList", 1)["btnDo"]);
    g.Advance(1);
    // Each difference is the price of one step. The third purchase is the last, so the row must
    // then be marked as done.
    prices.push_back(had - Has());
  }
  EXPECT_EQ(prices, (std::vector<double>{180, 300, 420}));
  EXPECT_TRUE(g.Row("phList", 1)["imgDone"].IsVisible());
}

TEST_F(OpenServerShops, BoundDiamondsPayWhateverMoneyTheTableNames) {
  player.SetAttr(ACTOR_DIAMOND, 0);
  player.SetAttr(ACTOR_BIND_DIAMOND, 1000);
  Value pack = Cfg("SportsActivityCfg")["RingGiftBagCfg"][1];
  // Changes the table to name unbound diamonds, of which the player has none. The purchase must
  // still take 388 bound ones and leave 612.
  pack.Set("consume", {{"type", tagAwardType::qatZS}, {"count", 388}});
  pack.Set("reward", {{"type", 0}, {"id", 10261}, {"count", 10}});  // one, instead of a list
  g.Advance(1);
  g.Open("OpenServer#RingGift");
  const int64_t had = g.Count(10261);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND], 1000 - 388);
  EXPECT_EQ(g.Count(10261), had + 10);
}

}  // namespace
