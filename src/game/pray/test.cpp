/*
 * Plays the blessing window against the local server. The fixture starts a game with the bag and
 * prayer controllers, and each test sets the player up, opens "Pray" and presses btnDo1 for
 * experience or btnDo2 for the blessing that can cost diamonds. The results are read from the
 * player's attributes and from what the window shows. Daily limits and the last early day come
 * from BlessingCfg, so the tests follow that table.
 */
#include "game/pray/commands.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/earned.h"

using enum OBJ_ATTR::Key;

namespace {

const Earned blessing{nullptr, PrayCmd::kPray, 2};  // the next one isn't free

struct PrayTest : testing::Test {
  Game g{{"BagCtrl", "PrayCtrl"}};
  Player& player = g.UseRealm();
};

TEST_F(PrayTest, BlessesForARisingPriceUntilNoneIsLeft) {
  g.Open("Pray");
  EXPECT_NE(g.Text("richInfo1").find(L("Common.Free")), std::string::npos);
  const double exp = player.attrs[ACTOR_EXP_L];
  g.Press("btnDo1");
  EXPECT_GT(player.attrs[ACTOR_EXP_L], exp);
  EXPECT_EQ(g.Text("richInfo1").find(L("Common.Free")), std::string::npos);

  const double had = player.attrs[ACTOR_DIAMOND];
  const int64_t most = Cfg("BlessingCfg")["YbMaxCount"].Int();
  EXPECT_EQ(g.Remind("Pray"), 1);
  // The first press is free, so the diamonds must fall through the later ones. After YbMaxCount
  // presses none is left, and both the button and the reminder go off.
  for (int i = 0; i < most; ++i) g.Press("btnDo2");
  EXPECT_LT(player.attrs[ACTOR_DIAMOND], had);
  EXPECT_FALSE(g.Enabled("btnDo2"));
  EXPECT_EQ(g.Remind("Pray"), 0);
}

TEST_F(PrayTest, ASecondPressDoesNotPayAPriceThatHasJustAppeared) {
  g.Open("Pray");
  const double had = player.attrs[ACTOR_DIAMOND];
  g.is_slow = true;
  g.Click("btnDo2");  // free
  g.Advance(0.4);
  g.is_slow = false;
  g.Advance(0.15);
  // The tap comes 0.55 seconds after the free click, when the button may already stand for a
  // price. The diamonds must not change.
  g.Tap(g.N("btnDo2"));
  g.Advance(0.5);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], had);
}

TEST_F(PrayTest, BringsTheLevelThatItPromises) {
  SetLevel(player, 62);
  // One point short of the maximum of level 62, so that the blessing carries the role over the
  // boundary. The promise is read before the press, as it must name the level reached afterwards.
  player.SetAttr(ACTOR_EXP_L, GetMaxExp(62) - 1);
  g.Advance(1);
  g.Open("Pray");
  const std::string told = g.Text("richLv");
  g.Press("btnDo1");
  EXPECT_EQ(told, L("Pray.Tip3", {62, int(player.attrs[CREATURE_LEVEL])}));
}

TEST_F(PrayTest, TheBlessingsOfALaterDayBringNoMoreLevelsThanThoseOfTheFirst) {
  player.Get<ServerCalendar>().SetOpenDays(7);
  SetLevel(player, 78);
  player.SetAttr(ACTOR_EXP_L, 0);
  g.Open("Pray");
  // Uses up the day's experience blessings. From 78 without experience they must end at exactly
  // 80.
  for (int64_t i = Cfg("BlessingCfg")["maxCount"].Int(); i > 0; --i) g.Press("btnDo1");
  EXPECT_FALSE(g.Enabled("btnDo1"));
  EXPECT_EQ(player.attrs[CREATURE_LEVEL], 80);
}

TEST_F(PrayTest, AsksForMoneyAndSendsNothingWithoutIt) {
  player.SetAttr(ACTOR_DIAMOND, 0);
  player.SetAttr(ACTOR_BIND_DIAMOND, 0);
  g.Open("Pray");
  g.Press("btnDo2");
  // Counted after the free press, which needs no money and does send its message. The second press
  // has a price and must open a dialog instead.
  const int sent = g.SentCount(ProtocolIDConst::Misc2, 92);
  g.Press("btnDo2");
  EXPECT_TRUE(g.HasDialog());
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc2, 92), sent);
}

TEST_F(PrayTest, OffersExperienceOnlyOnTheFirstDays) {
  const int last = int(Cfg("BlessingCfg")["openDay"].Int());
  g.Open("Pray");
  // Both sides of the limit: on day `last` the button shows, and one day later imgDone takes its
  // place.
  for (int day : {last, last + 1}) {
    g.Day(day);
    EXPECT_EQ(g.Visible("btnDo1"), day == last) << day;
    EXPECT_EQ(g.Visible("imgDone"), day != last) << day;
  }
}

}  // namespace
