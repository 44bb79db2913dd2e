/*
 * Plays the draws of the festival through the real pages against the local server: blessings, the
 * hunters' wheel, fireworks, packets, medals and the boss. The fixture puts the player on the
 * first festival day; a test then opens a page, presses its buttons and compares the bag, money or
 * reminder before and after. Advance lets animations and answers arrive, so most waits depend on
 * how long a page's effect runs.
 */
#include <algorithm>

#include "game/boss/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/claims.h"
#include "realm/dungeon.h"
#include "realm/world.h"
#include "tests/game.h"
#include "tests/lotteries.h"
#include "ui/wheel/lottery.h"

namespace {

// What a blessing costs, and the first of ten medals with consecutive ids.
constexpr int kLamp = 14971, kMedal = 14972;

// Three lamps pay for exactly two blessings, at one and two lamps.
const PlayedLottery bless{"Anniversary#Bless",
                          [](Player& player) {
                            Give(player, {{"type", 0}, {"id", kLamp}, {"count", 3}});
                          },
                          {{{"id", kLamp}, {"count", 1}}, {{"id", kLamp}, {"count", 2}}}};
const PlayedLottery hunts{"Anniversary#Refund", [](Player& player) { CountDeeds(player, Deed::Hunt, 30); }};

// The first day of the festival.
struct AnniversaryDrawTest : testing::Test {
  Game g{{"BagCtrl", "AvatarManager", "SysActivityCC", "AnniversaryCtrl"}};
  Player& player = g.UseRealm();
  AnniversaryDrawTest() {
    // Day 5 is the first of the festival. It has to be set before BeginDay, which fills the day's
    // fireworks and picks the packet by it.
    player.Get<ServerCalendar>().SetOpenDays(5);
    player.BeginDay();
    g.Advance(1);
  }
  // Lamps are left out because blessings use them up; a higher count then means that a prize has
  // arrived.
  int64_t CountAll() {  // items in the bag, except for lamps
    int64_t count = 0;
    for (const ItemPtr& item : player.Get<Bag>().items)
      if (item->item_id != kLamp) count += item->num;
    return count;
  }
};

TEST_F(AnniversaryDrawTest, EachBlessingCostsMoreAndBringsOnePrize) {
  g.Open("Anniversary#Bless");
  const int64_t lamps = g.Count(kLamp);
  int64_t had = CountAll();
  g.Press("btnDraw");
  // This press comes while the light is still running and must not buy a second blessing.
  g.Press("btnDraw");
  EXPECT_EQ(g.Count(kLamp), lamps - 1) << "the light still runs";
  g.Advance(6);
  EXPECT_GT(CountAll(), had);
  had = CountAll();
  g.Press("btnDraw");
  // One lamp for the first blessing and two for the second make three.
  EXPECT_EQ(g.Count(kLamp), lamps - 3);
  EXPECT_GT(CountAll(), had);
}

TEST_F(AnniversaryDrawTest, ADoubleTapPaysForNoDearerBlessing) {
  g.Open("Anniversary#Bless");
  // Without the running light, nothing but the page's own guard stands between two quick taps.
  Lottery::OfView("Anniversary#Bless")->skips = true;
  g.Press("btnDraw");
  // Read after the first blessing is paid, so the two lamps missing below are the price of the
  // second alone. A third would have cost more.
  const int64_t lamps = g.Count(kLamp);
  g.Advance(1);
  const Node draw = g.N("btnDraw");
  g.Tap(draw), g.Advance(0.3), g.Tap(draw), g.Advance(1);
  EXPECT_EQ(g.Count(kLamp), lamps - 2);
}

TEST_F(AnniversaryDrawTest, HuntsGiveKeysForTheWheel) {
  g.Open("Anniversary#Refund");
  g.Press("grpArrow");
  EXPECT_NE(g.Notices(), "") << "no key yet";
  // Ten hunts are worth one key: the red dot appears, and is gone again after a single draw.
  CountDeeds(player, Deed::Hunt, 10);
  g.Advance(1);
  EXPECT_TRUE(g.RedDot("btnDraw"));
  const int64_t had = CountAll();
  g.Press("btnDraw");
  g.Advance(8);
  EXPECT_GT(CountAll(), had);
  EXPECT_FALSE(g.RedDot("btnDraw"));
  EXPECT_NE(g.Text("phLog").find(player.name), std::string::npos);
}

TEST_F(AnniversaryDrawTest, AFireworkShowsItsAward) {
  g.Open("Anniversary#Lotto");
  EXPECT_EQ(g.Item(g.Row("phPool", 1)), 309) << "the tenth of the possible awards";
  const int64_t had = CountAll();
  // The fourth press has to leave its firework unlit, since a day brings three.
  for (int one = 1; one <= 4; ++one) {
    g.Press(g.Row("phList", one));
    g.Advance(2);
    EXPECT_EQ(g.Item(g.Row("phList", one)) > 0, one <= 3) << "three a day";
  }
  EXPECT_GT(CountAll(), had);
}

TEST_F(AnniversaryDrawTest, APacketIsOpenedOnce) {
  const auto money = [&] { return CountMoney(player, tagAwardType::qatBindZS); };
  const int64_t had = money();
  EXPECT_EQ(g.Remind("AnniversaryPacket"), 1);
  g.Open("AnniversaryPacketShou");
  g.Press("btnDo");
  // Covers the one second that the button turns before the request is sent, and the answer.
  g.Advance(2);
  EXPECT_GT(money(), had);
  EXPECT_NE(g.Text("phList").find(player.name), std::string::npos);
  EXPECT_EQ(g.Remind("AnniversaryPacket"), 0);
}

TEST_F(AnniversaryDrawTest, AllMedalsGiveTheAward) {
  g.Open("Anniversary#Medal");
  // Hands in the one medal that the player already has. The others are lacking, so the award stays
  // locked.
  g.Press("btnDo");
  EXPECT_EQ(g.Count(kMedal), 0);
  EXPECT_FALSE(g.Enabled("btnGet"));
  // Two of each show that handing in takes just one: the first medal keeps both, as its place is
  // filled, and the tenth keeps one.
  for (int i = 0; i < 10; ++i) Give(player, {{"type", 0}, {"id", kMedal + i}, {"count", 2}});
  g.Advance(1);
  g.Press("btnDo");
  EXPECT_EQ(g.Count(kMedal), 2) << "it was there already";
  EXPECT_EQ(g.Count(kMedal + 9), 1);
  const int64_t had = CountAll();
  g.Press("btnGet");
  EXPECT_GT(CountAll(), had);
  EXPECT_FALSE(g.Enabled("btnGet"));
}

TEST_F(AnniversaryDrawTest, TheBossIsFoughtInItsOwnScene) {
  g.Stub(Boss::GetMosterCfg, Value{{"name", "庆典魔君"}, {"modelid", 16}});
  g.Open("Anniversary#Boss");
  g.Press("btnDo");
  // Remembered after the press that came too early, to prove later that the fight has a scene of
  // its own and that leaving it leads back.
  const int town = player.Get<Spot>().scene_id;
  EXPECT_NE(g.Notices(), "") << "it isn't there yet";
  g.Pass(65);
  EXPECT_TRUE(g.RedDot("btnDo"));
  g.Press("btnDo");
  EXPECT_NE(player.Get<Spot>().scene_id, town);
  const auto& there = player.Get<World>().creatures;
  const auto boss = std::ranges::find(there, 36010, &Creature::kind);
  // Stops the test here, because boss is dereferenced below.
  ASSERT_NE(boss, there.end());

  const int64_t had = CountAll();
  Kill kill{.obj_id = boss->id, .monster_id = boss->kind};
  // The kill is reported directly instead of being fought out, as the award depends on the report.
  WorldEvents::TellKilled(player, kill);
  g.Advance(1);
  EXPECT_GT(CountAll(), had);
  EXPECT_EQ(g.Remind("AnniversaryBoss"), 0);
  LeaveDungeon(player);
  EXPECT_EQ(player.Get<Spot>().scene_id, town);
}

}  // namespace
