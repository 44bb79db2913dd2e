/*
 * Plays the pages of the carnival against a local realm: deeds and payments change the player
 * there, Advance lets the messages through, and the checks read the window, the bag or an offer.
 * The EventPage objects at the top describe one simple claim for each page, with what the player
 * needs for it and the presses that make it. The fixture's tests cover what such a claim can't
 * show: order, limits, costs, logs and the change of day. Amounts are mostly compared with a count
 * taken just before, so what the player already has doesn't matter.
 */
#include "core/require.h"
#include "game/chongzhi/api.h"
#include "game/title/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/people.h"
#include "tests/event_pages.h"
#include "ui/reward/offer.h"

using enum REWARD_STATE;

namespace {

void GiveBalls(Player& player) {
  for (int ball = 3213; ball <= 3215; ++ball) Give(player, Item(ball, 1));
}
const auto press_first = [](Game& g) { g.Press(g.Row("phMore", 1)["btnDo"]); };

const EventPage balls{"CombineServer#DragonBall", Item(353, 1), &GiveBalls,
                      [](Game& g) { g.Press(g.Row("phList", 4)["btnDo"]); }};
const EventPage wish{"CombineServer#MakeWish", Item(353, 1),
                     [](Player& player) { Give(player, Item(3202, 15)); },
                     [](Game& g) { g.Press(g.Row("phList", 8)["btnDo"]); }};
// A turn costs 6 yuan, so 54 yuan give exactly the nine turns needed to open all cards. Row 7 is
// claimed after that.
const EventPage cards{"CombineServer#Card", Item(353, 1), Pays(54), [](Game& g) {
                        for (int card = 1; card <= 9; ++card) g.Press(g.Row("phList", card));
                        g.Press(g.Row("phMore", 7)["btnDo"]);
                      }};
const auto kill_boss = [](Player& player) { CountDeeds(player, Deed::Boss, 1); };
// Goes through the offer and not through a button, so it doesn't depend on the page's layout.
void ClaimFirst(const char* page) { Offer::OfView(page)->Press(1); }
const EventPage star{"CombineServer#SevenStar", Item(276, 10), kill_boss,
                     [](Game&) { ClaimFirst("CombineServer#SevenStar"); }};
const EventPage square{"CombineServer#Chess", Item(276, 10), nullptr,
                       [](Game&) { ClaimFirst("CombineServer#Chess"); }};
const EventPage puzzle{"CombineServer#Puzzle", Item(276, 10), kill_boss, [](Game& g) {
                         g.Press("phPos1");
                         g.Press("btnDo");
                       }};

const EventPage task{"CSMakeWishTask", Item(3202, 10), Pays(30)};
const EventPage balloon{"CombineServer#Balloon", {}, nullptr, [](Game& g) {
                          g.Press(g.Row("phList", 1));
                          g.Dialog().Ok();
                        }};
// The tenth appraisal of a day is the last one, with a big gift.
const EventPage appraisal{"CombineServer#Appraisal", Item(353, 1), Pays(60), [](Game& g) {
                            for (int i = 0; i < 10; ++i) g.Press("btnDo");
                          }};

// Prizes are chosen in their tips.
void FillLuckCards(Game& g) {
  const int counts[] = {2, 3, 4};
  for (int row = 1; row <= 3; ++row)
    for (int prize = 1; prize <= counts[row - 1]; ++prize) {
      // The press on btnDo at the end of each round belongs to the prize's tip, so the next round
      // starts from the page again. There are 2 + 3 + 4 = 9 rounds.
      g.Open("CombineServer#LuckCard");
      g.Press(g.Row(g.Row("phRows", row)["phPrizes"], prize)["phItem"]);
      g.Press("btnDo");
    }
  g.Press("btnSelect");
  g.Press("btnEnter");
  g.Advance(1);
}
const EventPage luck{"CombineServer#LuckCard", {}, nullptr, [](Game& g) {
                       FillLuckCards(g);
                       g.Press(g.Row("phList", 5));
                       g.Dialog().Ok();
                     }};

struct CombineServerCards : testing::Test {
  // Must stay before player, which is a reference obtained from it.
  Game g{{"BagCtrl", "RoleCtrl", "TipCtrl", "SysActivityCC", "CombineServerCtrl"}};
  Player& player = g.UseRealm();
  CombineServerCards() { g.Advance(1); }
  void NextDay() {
    // The calendar moves on by a day of 86400 seconds before BeginDay, so that the new day is
    // already the current one when it begins.
    player.Get<ServerCalendar>().ahead += 86400;
    player.BeginDay();
    g.Advance(1);
  }
};

// A finished task can only be claimed after the one before it.
TEST_F(CombineServerCards, StarsAreClaimedInOrder) {
  g.Open("CombineServer#SevenStar");
  Offer* tasks = Offer::OfView("CombineServer#SevenStar");
  CountDeeds(player, "pig", 1);
  CountDeeds(player, Deed::Kill, 200);
  g.Advance(1);
  // Task 2 is finished, but task 1 is not, so there is no award before it that could have been
  // claimed.
  EXPECT_EQ(tasks->State(2), LATER);
  tasks->Press(2);
  EXPECT_EQ(g.Notices(), "需按顺序依次领取奖励");
  CountDeeds(player, Deed::Boss, 1);
  g.Advance(1);
  for (int task : {1, 2}) {
    tasks->Press(task);
    g.Advance(1);
    EXPECT_EQ(tasks->State(task), GOT);
  }
  // Tasks 1 and 2 are reached, which makes task 3 the first unfinished one, and only that one gets
  // NOT.
  EXPECT_EQ(tasks->State(3), NOT);
  EXPECT_EQ(tasks->State(4), LATER) << "done, but not its turn";
  CountDeeds(player, Deed::Spend, 100);
  g.Advance(1);
  const int64_t had = g.Count(408);
  // Only two awards are claimed by now, so the first total goes by finished tasks and not by
  // claimed ones.
  press_first(g);
  EXPECT_EQ(g.Count(408), had + 2) << "four are done";
}

TEST_F(CombineServerCards, ABoardClearedOnThreeDaysGivesTheLastAward) {
  g.Open("CombineServer#Chess");
  Offer *squares = Offer::OfView("CombineServer#Chess"), *last = Offer::OfView("CombineServer#Chess", 2);
  for (int day = 1; day <= 3; ++day) {
    // Checked before the day's board is cleared: on day 3 two boards are done, and that is still
    // too few.
    EXPECT_EQ(last->State(1), LATER);
    for (const char* deed : {Deed::Kill, Deed::Boss, Deed::Spend, Deed::Hunt}) CountDeeds(player, deed, 200);
    g.Advance(1);
    for (int square = 1; square <= 8; ++square) {
      squares->Press(square);
      // Lets the answer to each claim arrive before the next square is pressed.
      g.Advance(0.5);
    }
    // No new day after the third board, so the last award is claimed on the day it was earned.
    if (day < 3) NextDay();
  }
  const int64_t had = g.Count(353);
  press_first(g);
  EXPECT_EQ(g.Count(353), had + 2);
  EXPECT_EQ(last->State(1), GOT);
}

TEST_F(CombineServerCards, WishesAreLimited) {
  Give(player, Item(3202, 100));
  g.Advance(1);
  g.Open("CombineServer#MakeWish");
  const int64_t tokens = g.Count(3202);
  g.is_slow = true;
  // Time moves on only after both clicks, so the second is made without waiting for the first.
  // Both must still count, at one token each.
  for (int award : {1, 2}) g.Click(g.Row("phList", award)["btnDo"]);
  g.is_slow = false;
  g.Advance(0.5);
  EXPECT_EQ(g.Count(3202), tokens - 2) << "two awards of the same price";
  // The third wish uses up this award's limit, and its done mark appears.
  for (int wish = 0; wish < 3; ++wish) g.Press(g.Row("phList", 6)["btnDo"]);
  EXPECT_TRUE(g.Row("phList", 6)["imgDone"].IsVisible());
  player.Pay(30, 0);
  g.Advance(1);
  EXPECT_TRUE(g.RedDot("btnTask"));
  g.Press("btnTask");
  const int64_t had = g.Count(3202);
  g.Press(g.Row("phList", 1)["btnDo"]);
  EXPECT_EQ(g.Count(3202), had + 10);
}

TEST_F(CombineServerCards, EachNextBalloonCostsMore) {
  g.Open("CombineServer#Balloon");
  const int64_t had = CountAll(player);
  for (int balloon : {1, 2}) {
    g.Press(g.Row("phList", balloon));
    g.Dialog().Ok();
    g.Advance(2);
  }
  EXPECT_GT(CountAll(player), had);
  // The first two balloons took 20 points together. A balloon that can't be paid for gives a
  // notice and doesn't ask for confirmation.
  g.Press(g.Row("phList", 3));  // it costs 15 points, and 10 of 30 are left
  EXPECT_FALSE(g.HasDialog());
  EXPECT_NE(g.Notices(), "");
  // Has to bring at least the 5 points missing for the third balloon, so that the reminder comes
  // back.
  player.Pay(6, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("CombineServerBalloon"), 1);
}

TEST_F(CombineServerCards, AppraisalsGiveLuckAndThenABigGift) {
  g.Open("CombineServer#Appraisal");
  g.Press("btnDo");
  EXPECT_NE(g.Notices(), "");
  // Enough for five appraisals at 6 yuan each. The fifth uses up the last one, so the reminder is
  // off at the end.
  player.Pay(30, 0);
  g.Advance(1);
  const int64_t had = g.Count(408);
  for (int i = 0; i < 5; ++i) g.Press("btnDo");
  EXPECT_GE(g.Count(408), had + 4);
  EXPECT_EQ(g.Text("labLuck"), "0/50");
  EXPECT_NE(g.Text("phLog").find(player.name), std::string::npos);
  g.Advance(1);
  EXPECT_EQ(g.Remind("DailyChargeAppraisal"), 0);
}

TEST_F(CombineServerCards, TheLogShowsAmountsWithTheLatestWinFirst) {
  enum { kAll = 2 };
  // After the kind comes the number of entries, 2, and then name, item and amount for each. The
  // second winner, with 30 pieces, is the latest and must stand first in the log.
  g.Recv(ProtocolIDConst::Activity, 183, UChar(kAll), UChar(2), Str("甲"), UShort(276), UShort(1), Str("乙"),
         UShort(277), UShort(30));
  g.Open("CombineServer#Appraisal");
  g.Advance(1);
  const std::string log = g.Text("phLog");
  EXPECT_LT(log.find("乙"), log.find("甲")) << log;
  EXPECT_NE(log.find("×30"), std::string::npos) << log;
}

TEST_F(CombineServerCards, LogsOfAllPlayersShowAWin) {
  std::string heard;
  Player other{[&heard](int type, const Body& body) {
                 // Each message of this type replaces the one before, so only the last is kept.
                 if (type == MsgType(ProtocolIDConst::Activity, 183)) heard = body.Bytes();
               },
               player.server};
  Person& who = People::Add(player, 1, "沈青");
  who.player = &other;
  other.name = who.name;
  other.role_id = who.id;
  other.role = who.memory;
  other.Enter();
  // Entering may already have sent a log. Clearing it leaves only what the appraisal below causes.
  heard.clear();
  player.Pay(6, 0);
  g.Advance(1);
  g.Open("CombineServer#Appraisal");
  g.Press("btnDo");
  // The realm's person must not keep a pointer to other, which is gone at the end of the test.
  who.player = nullptr;
  EXPECT_NE(heard.find(player.name), std::string::npos);
}

// A turn costs 6 yuan. After 10 yuan, 2 are missing for the next one.
TEST_F(CombineServerCards, APlayerWithoutTurnsIsToldTheMissingAmount) {
  // 1000 % 600 leaves 400 paid towards the next turn, so 200 are missing, which is 2 yuan.
  g.Stub(Chongzhi::GetTodayCharge, 1000);
  g.Open("CombineServer#Card");
  g.Press(g.Row("phList", 1));
  EXPECT_NE(g.Dialog().Text().find("2元"), std::string::npos) << g.Dialog().Text();
  g.Dialog().Cancel();
  // The stub stays at 1000, but the number of turns comes from the server, so this payment still
  // gives one.
  player.Pay(6, 0);
  g.Advance(1);
  g.Press(g.Row("phList", 1));
  g.Advance(2);
  EXPECT_GT(g.Item(g.Row("phList", 1)), 0);
  EXPECT_EQ(g.Item(g.Row("phList", 2)), 0);
}

// Prizes are chosen in their tips, and then found under the cards.
TEST_F(CombineServerCards, ThePlayerFillsTheCardsAndTurnsThem) {
  g.Open("CombineServer#LuckCard");
  g.Press("btnSelect");
  EXPECT_EQ(g.Notices(), "请先选满奖品");
  g.Stub(TitleApi::IsHaveTitleByItemId, [](int item) { return item == 309; });
  g.Press(g.Row(g.Row("phRows", 1)["phPrizes"], 2)["phItem"]);
  EXPECT_NE(g.Notices().find("已拥有该称号"), std::string::npos);
  // Must be undone before the cards are filled, since FillLuckCards chooses this same prize.
  g.Stub(TitleApi::IsHaveTitleByItemId, false);
  FillLuckCards(g);
  const int64_t had = CountAll(player);
  g.Press(g.Row("phList", 5));
  g.Dialog().Ok();
  g.Advance(2);
  EXPECT_GT(CountAll(player), had);
  EXPECT_GT(g.Item(g.Row("phList", 5)), 0);
  const int64_t before = g.Count(277);
  press_first(g);
  EXPECT_EQ(g.Count(277), before + 10);
  // The question is left open on purpose, for the change of day to close.
  g.Press(g.Row("phList", 6));
  EXPECT_TRUE(g.HasDialog());
  NextDay();
  EXPECT_FALSE(g.HasDialog()) << "it asks about a card of yesterday";
  EXPECT_TRUE(g.Visible("grpChoose"));
  g.Press(g.Row(g.Row("phRows", 1)["phPrizes"], 1)["phItem"]);
  // Stops the test here if no tip opened, since the last check would then pass without showing
  // anything.
  ASSERT_TRUE(Feature::IsOpenByDef("ItemTip"));
  NextDay();
  EXPECT_FALSE(Feature::IsOpenByDef("ItemTip")) << "today's prizes are others";
}

}  // namespace
