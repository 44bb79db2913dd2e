/*
 * Plays the pages of the event after a server merge against a local realm that takes the server's
 * part. The constants at the top each pair a page with an award, what the player must do
 * beforehand and the presses that claim it. The tests below them cover what depends on the day, on
 * stored state or on timing. They change the player or the calendar, let game time pass so that
 * answers and redraws arrive, and then read the page or the bag.
 */
#include "boot/modules.h"
#include "core/require.h"
#include "game/mainui/api.h"
#include "game/nobility/api.h"
#include "net/messages/system_0.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/event_pages.h"
#include "ui/reward/offer_tabs.h"
#include "ui/view_manager.h"
#include "ui/window/act_window.h"

using enum OBJ_ATTR::Key;
using enum REWARD_STATE;

namespace {

// Sets the amount instead of adding to it, so a second call still leaves 100000.
const auto is_rich = [](Player& player) { player.SetAttr(ACTOR_DIAMOND, 100000); };
const auto press = [](Game& g) { g.Press("btnDo"); };

const EventPage login{"CombineServer#Login", Item(284, 3)};  // the third day
// One button serves for both steps, so the row is looked up again before the second press. No
// preparation is passed, as the payment is made by the first press.
const EventPage ring{"CombineServer#Ring", Item(10263, 60), nullptr, [](Game& g) {
                       for (int press = 0; press < 2; ++press)
                         g.Press(g.Row("phList", 1)["btnDo"]);  // pays, claims
                     }};
const EventPage gift{"CombineServer#Gift", Item(277, 10), is_rich, press};
// The free gift of row 7 is pressed last. On a day without purchases it is still LATER, as
// BargainsAreCountedByDay shows.
const EventPage bargain{"CombineServer#Preferential", Item(407, 1), is_rich, [](Game& g) {
                          for (int row : {1, 2, 3, 7}) g.Press(g.Row("phList", row)["btnDo"]);
                        }};
const EventPage work{"CombineServer#Work", Item(284, 1)};
const EventPage full{"CombineServer#Full", Item(408, 1), Pays(6)};
// Pays 30 on three days in a row by moving the clock on 86400 seconds after each payment. The last
// line takes back all 259200 seconds, so the page is then tested on the day it started from.
const EventPage rebate{"CombineServer#Rebate", Item(309, 1), [](Player& player) {
                         auto& calendar = player.Get<ServerCalendar>();
                         for (int day = 0; day < 3; ++day, calendar.ahead += 86400) player.Pay(30, 0);
                         calendar.ahead -= 3 * 86400;
                       }};
const EventPage big{"CombineServer#BigGift", Item(353, 2), Pays(68), press};
const EventPage feedback{"CombineServer#Feedback", Item(277, 60), Pays(68)};
// The balance is set first, so that there is something to spend.
const EventPage consume{"CombineServer#Consume", Item(276, 10), [](Player& player) {
                          is_rich(player);
                          player.Spend(100);
                        }};

// The player comes from the game's realm, so g must stay declared before player: members are
// initialized in this order.
struct CombineServerTest : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "NobilityCtrl", "SysActivityCC", "CityHegemonyCtrl", "CombineServerCtrl"}};
  Player& player = g.UseRealm();

  void NextDay() { BeginNextDay(g, player); }
};

TEST_F(CombineServerTest, EndsWithTheLastOfItsPages) {
  player.Get<ServerCalendar>().SetMergedDays(0);
  NextDay();
  // The loop ends with a NextDay as well, so the days 1 to 10 are checked inside it and the view
  // is tried on day 11.
  for (int day = 1; day <= 10; ++day, NextDay())
    EXPECT_FALSE(GetTabs("CombineServer").empty()) << "day " << day;
  EXPECT_FALSE(ViewManager::CanOpen("CombineServer"));
  // The next day is number 301, which a byte would hold as 45. Nothing is expected afterwards; the
  // day only has to begin without trouble.
  player.Get<ServerCalendar>().SetMergedDays(300);
  NextDay();  // messages count some days in a byte
}

// After midnight, the new day may be the server's last message.
TEST_F(CombineServerTest, ThePageFollowsTheDaySinceTheMerge) {
  g.Open("CombineServer#Login");
  // The page stays open while the day changes, so it has to redraw itself within the half second
  // below.
  const std::string before = g.Text("phList");
  g.Day(8, 4, 1);
  g.Advance(0.5);
  EXPECT_NE(g.Text("phList"), before);
}

// The count from before is not updated between the rounds. The first new day brings the 60 items,
// and the second must leave the total at had + 60, so the delivery happens once.
TEST_F(CombineServerTest, APaidRingIsDeliveredAfterTheLastDayToo) {
  player.Get<ServerCalendar>().SetMergedDays(7);
  player.BeginDay();
  player.Pay(98, 3201);
  const int64_t had = g.Count(10263);
  for (int more : {60, 60}) {
    NextDay();
    EXPECT_EQ(g.Count(10263), had + more);
  }
}

TEST_F(CombineServerTest, EachDayHasAnAwardForAllAndOneForNobles) {
  int noble = 0;
  // The stub reads the local variable by reference, so setting noble later changes the rank
  // without another stub.
  g.Stub(Nobility::GetLevel, [&noble] { return noble; });
  g.Open("CombineServer#Login");
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsVisible());
  EXPECT_EQ(g.Row("phList", 2)["btnDo"].GetText(), "获得爵位");
  g.Advance(1);
  // The common award is taken and the one for nobles is out of reach, so nothing is left to remind
  // of.
  EXPECT_EQ(g.Remind("CombineServerLogin"), 0);
  noble = 1;
  // A changed stub sends no event, so the offer is told by hand to work out its states again.
  Offer::OfView("CombineServer#Login", 3)->OnChange();
  g.Advance(1);
  const int64_t had = g.Count(285);
  g.Press(g.Row("phList", 2)["btnDo"]);
  EXPECT_EQ(g.Count(285), had + 3);
  NextDay();
  EXPECT_EQ(g.Remind("CombineServerLogin"), 1);
  // Raises a requirement out of reach, so that the claim is refused. The player must get a notice,
  // and the reminder must stay at 1 because the award is still there.
  Cfg("CombineLoginGiftsCfg").Set("nCircle", 99);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_NE(g.Notices(), "");
  EXPECT_EQ(g.Remind("CombineServerLogin"), 1);
}

// Bargains of earlier days stay on sale, and each day has its own free gifts.
TEST_F(CombineServerTest, BargainsAreCountedByDay) {
  is_rich(player);
  g.Advance(1);
  g.Open("CombineServer#Preferential");
  OfferTabs* days = OfferTabs::OfView("CombineServer#Preferential");
  EXPECT_EQ(days->GetTabs(), (std::vector{1, 2, 3}));
  constexpr int kFree = 7;
  const int64_t had = g.Count(407);
  for (int row : {1, 2, 3, kFree}) g.Press(g.Row("phList", row)["btnDo"]);
  // Three bargains and the free gift are pressed, yet item 407 grows by one only.
  EXPECT_EQ(g.Count(407), had + 1);
  EXPECT_EQ(days->GetOffer(3)->State(1), GOT);
  // The same rows of the day before are untouched: its first bargain isn't bought, and its free
  // gift still waits for purchases of that day.
  EXPECT_EQ(days->GetOffer(2)->State(1), NOT);
  EXPECT_EQ(days->GetOffer(2)->State(kFree), LATER);
}

// Just before the bought one leaves the row, and just after that.
TEST_F(CombineServerTest, APressIsForTheGiftThatStoodThere) {
  is_rich(player);
  g.Advance(1);
  g.Open("CombineServer#Gift");
  for (const double pause : {0.1, 0.4}) {
    // Lets the row settle after the purchase of the previous round.
    g.Advance(1);
    // Node and name are taken before the purchase. The tap comes after it, when the gifts may have
    // moved up, and must still select the gift that was seen there.
    const Node third = g.Row("phPick", 3);
    const std::string wanted = third["labName"].GetText();
    g.Tap(g.N("btnDo"));
    g.Advance(pause);
    g.Tap(third);
    EXPECT_EQ(g.Text("labTitle"), wanted) << pause;
  }
}

// Tier i is bit i of the message and bit 0 is unused. 0b01110 means that tiers 1 to 3 were claimed
// and gives five rows; 0b11110 adds the fourth and brings up the sixth row.
TEST_F(CombineServerTest, TheRichestTierShowsOnceTheFourthWasClaimed) {
  Offer* tiers = Offer::OfView("CombineServer#Full");
  const auto tell = [&](uint32_t got) {
    g.Recv(ProtocolIDConst::Misc, 233, UInt(got), UInt(1000000));
    g.Advance(0.5);
  };
  tell(0b01110);
  EXPECT_EQ(tiers->GetCount(), 5);
  tell(0b11110);
  EXPECT_EQ(tiers->GetCount(), 6);
  tiers->Press(6);
  EXPECT_EQ(g.Sent(ProtocolIDConst::Misc, 233), Body(UChar(6)));
}

TEST_F(CombineServerTest, OneAwardOfATierCanBeChosen) {
  player.Pay(130, 0);
  g.Advance(1);
  g.Open("CombineServer#Feedback");
  // Both awards are counted, to show that choosing row 2 gives its 12 items and locks row 1
  // without paying out that one too.
  const int64_t had = g.Count(364), other = g.Count(277);
  g.Press(g.Row("phList", 2)["btnDo"]);
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsEnabled());
  EXPECT_EQ(g.Count(364), had + 12);
  EXPECT_EQ(g.Count(277), other);
}

TEST_F(CombineServerTest, DailyOffersAreResetAtMidnight) {
  // The state of each page's first row on the day after it was claimed. GOT marks those that a new
  // day doesn't give back.
  const std::pair<const char*, REWARD_STATE> tomorrow[] = {
      {"Consume", NOT}, {"Full", GOT}, {"BigGift", GOT}, {"Work", GOT}, {"DragonBall", LATER}};
  is_rich(player);
  player.Pay(68, 0);
  player.Spend(100);
  for (int ball = 3211; ball <= 3215; ++ball) Give(player, Item(ball, 20));
  g.Advance(1);
  const auto get_offer = [](const char* page) { return Offer::OfView(std::string("CombineServer#") + page); };
  // Some rows need more than one press, such as paying and then claiming, so it presses until the
  // state is GOT or one ordered after it.
  for (const auto& [page, state] : tomorrow)
    while (get_offer(page)->State(1) < GOT) {
      get_offer(page)->Press(1);
      g.Advance(0.5);
    }
  NextDay();
  for (const auto& [page, state] : tomorrow) EXPECT_EQ(get_offer(page)->State(1), state) << page;
}

// From the button on the main interface through the window's tabs, and once more after midnight.
TEST(CombineServerDay, IsPlayedByTouchesAlone) {
  // Loads all modules, unlike the fixture above, because the way begins at the main interface.
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  is_rich(player);
  g.Open("MainUi");
  g.Advance(3);
  const auto press_tab = [&](const std::string& page) {
    g.Press(GetTab("CombineServer#" + page));
    g.Advance(1);
  };
  // The count is taken before the press, and the second afterwards leaves time for the answer to
  // reach the bag.
  const auto expect = [&](int item, int count, const Node& button) {
    const int64_t had = g.Count(item);
    g.Press(button);
    g.Advance(1);
    EXPECT_EQ(g.Count(item), had + count) << item;
  };
  XNode* icon = Mainui::GetVisibleIcon("CombineServer");
  ASSERT_TRUE(icon);
  g.Press(Node(icon->getChildren()[0]));
  g.Advance(1);
  press_tab("Login");
  expect(284, 3, g.Row("phList", 1)["btnDo"]);
  press_tab("Full");
  // Pays while the page is already shown, so the row must become claimable without being reopened.
  player.Pay(6, 0);
  g.Advance(1);
  expect(408, 1, g.Row("phList", 1)["btnDo"]);
  press_tab("Gift");
  expect(277, 10, g.N("btnDo"));
  press_tab("Work");
  expect(284, 1, g.Row("phList", 1)["btnDo"]);

  // Moves just the clock and then sends an empty heartbeat, as a running client would, with the
  // window still open.
  player.Get<ServerCalendar>().ahead += 86400;
  player.Recv(CSHeartBeatReq().msg_type, "");
  g.Advance(2);
  press_tab("Login");
  expect(284, 4, g.Row("phList", 1)["btnDo"]);
  press_tab("Work");
  // The exchange of the day before stays used up, while the login page has a new award.
  EXPECT_FALSE(g.Row("phList", 1)["btnDo"].IsEnabled());
}

}  // namespace
