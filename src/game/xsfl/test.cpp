/*
 * Checks the three pages of the welfare against the local server and against messages made by
 * hand. The page descriptions at the top say how a role earns each award and what it gets. The
 * fixture sets a day on which the event is open. The tests after it cover what depends on merges:
 * how long the limits of goods last, rows that are added later, and lists of unusual length. Where
 * both sides take part, the server's calendar and the client's day are set separately and have to
 * agree.
 */
#include "game/xsfl/rows.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "tests/event_pages.h"
#include "ui/reward/offer.h"

using enum REWARD_STATE;

namespace {

constexpr int kDay = 21, kStamp = 13961, kActivity = ProtocolIDConst::Activity;

const EventPage recharge{"XSFL#CZHL", Item(276, 40), Pays(20), nullptr, kDay};
const EventPage bosses{"XSFL#LMDR", Item(kStamp, 4),
                       [](Player& player) { CountDeeds(player, Deed::Boss, 1); },
                       [](Game& g) { g.Press(g.N("phPos1")); }, kDay};
const EventPage goods{"XSFL#ZBDH", Item(276, 20),
                      [](Player& player) {
                        // Takes away the stamps the role has and gives one back, so it owns
                        // exactly one whatever it had before.
                        Pay(player, Item(kStamp, int(Count(player, Item(kStamp, 1)))));
                        Give(player, Item(kStamp, 1));
                      },
                      nullptr, kDay};

struct XSFLTest : testing::Test {
  Game g{{"BagCtrl", "RoleCtrl", "ChargeRewardCtrl", "ChongzhiCtrl", "XSFLCtrl"}};
  Player& player = g.UseRealm();
  XSFLTest() { SetOpenDay(g, player, kDay); }
  static Offer* Get(const char* page) { return Offer::OfView(std::string("XSFL#") + page); }
};

// With six merges and more the goods last a month, counted from the last of them.
TEST_F(XSFLTest, AfterManyMergesTheGoodsLastLonger) {
  // Full days until the goods end; the division drops the rest of today. After 45 days and six
  // merges 15 of the 30 remain, and after 60 days none.
  const auto days = [this](int merged, int merges) {
    g.Day(kDay, merged, merges);
    return int(Get("ZBDH")->GetConfig().ends() / 86400);
  };
  const auto limit = [] { return std::string(Get("ZBDH")->GetConfig().left(6).text); };
  EXPECT_EQ(days(45, 5), 0);
  EXPECT_EQ(limit(), "Common.LeftToday");
  EXPECT_EQ(days(45, 6), 15);
  EXPECT_EQ(limit(), "Common.LeftInAll");
  EXPECT_EQ(days(60, 6), 0);

  auto& calendar = player.Get<ServerCalendar>();
  // Buys the sixth goods once, with stamps enough for it, and returns how many more may be bought.
  const auto buy = [this] {
    Give(player, Item(kStamp, 25));
    g.Advance(1);
    Get("ZBDH")->Press(6);
    g.Advance(1);
    return Get("ZBDH")->GetConfig().left(6).count;
  };
  // The server's calendar gets the same merges and days as the client gets from `g.Day` below.
  calendar.merges = 6;
  calendar.SetMergedDays(29);
  player.BeginDay();
  g.Day(kDay, 29, 6);
  // Days 29 and 30 belong to one month, so the second purchase lowers the limit from 2 to 1. Day
  // 31 begins the next month.
  EXPECT_EQ(buy(), 2);
  BeginNextDay(g, player);
  EXPECT_EQ(buy(), 1);
  BeginNextDay(g, player);
  EXPECT_EQ(buy(), 2) << "a new month";
}

// Rows that are added later keep their index.
TEST_F(XSFLTest, RowsGoByTheirIndex) {
  // The first row now comes on day 9 after a merge, but only 3 days have passed. The first goods
  // shown are therefore those with index 2.
  GetXSFLRowsOf("treasureLists", 0)[1].Set("combinDay", 9);
  g.Day(kDay, 3, 0);
  // The counts left are 0, 5 and 0 by index, so the first goods shown must have 5.
  g.Recv(kActivity, 90, Int(0), UChar(3), Int(0), Int(5), Int(0));
  Offer* goods = Get("ZBDH");
  EXPECT_EQ(goods->GetConfig().left(1).count, 5);
  goods->Mute(1, true);
  // The marks are bits numbered by index: index 2 is bit 2, which makes 4.
  EXPECT_EQ(g.Sent(kActivity, 51), Body(Int(4)));
  EXPECT_TRUE(goods->GetConfig().muted(1));
  EXPECT_FALSE(goods->GetConfig().muted(2));
}

TEST_F(XSFLTest, PagesOpenAfterAnyNumberOfMerges) {
  for (int merges : {0, 1, 3, 5, 8, 1000}) {
    g.Day(kDay, 3, merges);
    for (const char* page : {"XSFL#CZHL", "XSFL#LMDR", "XSFL#ZBDH"}) {
      g.Open(page);
      EXPECT_GT(Offer::OfView(page)->GetCount(), 0) << page << merges;
    }
  }
}

TEST_F(XSFLTest, TiersBeyondThePlacesOfThePageAreLeftOut) {
  // Lengthens the configured list to twelve tiers by repeating the first; the page has to open all
  // the same.
  Value tiers = GetXSFLRowsOf("huntingBoss", 0);
  while (tiers.Count() < 12) tiers.Push(tiers[1]);
  g.Day(kDay, 3, 0);
  g.Open("XSFL#LMDR");
  EXPECT_TRUE(g.N("phPos8"));
}

TEST_F(XSFLTest, TiersMissingInAListStayUnchanged) {
  // The first list marks tier 2 as claimed. The second is shorter and speaks of tier 1 alone, so
  // tier 2 must keep its mark.
  g.Recv(kActivity, 89, Short(0), UChar(2), UChar(0), UChar(1));
  g.Recv(kActivity, 89, Short(0), UChar(1), UChar(1));
  EXPECT_EQ(Get("LMDR")->State(1), GOT);
  EXPECT_EQ(Get("LMDR")->State(2), GOT);
}

}  // namespace
