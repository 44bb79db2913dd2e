/*
 * Plays the carnival games through their pages against the local realm and checks the bag, the
 * messages sent and the red dots. The fixture starts on open day 2; SetDay moves the realm and the
 * client to a day together, and Set moves the realm's clock within the day. Kills and recharges
 * are given to the realm directly, and Advance then lets the client catch up. FormationBoss
 * differs: it has no realm and feeds the client its messages by hand.
 */
#include <algorithm>

#include "game/boss/api.h"
#include "game/open_server/api.h"
#include "game/open_server/games/commands.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/world.h"
#include "tests/event_pages.h"
#include "tests/scene_game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kBoxStone = 8981, kLayerStone = 8982;

// One kill of monster 9 is enough for the first tier, which pays 20 of item 276.
const EventPage bounty{"OpenServer#Wanted", Item(276, 20),
                       [](Player& player) {
                         Kill kill{.monster_id = 9, .is_boss = true};
                         WorldEvents::TellKilled(player, kill);
                       },
                       [](Game& g) { g.Press("btnDo"); }};

struct OpenServerGames : testing::Test {
  Game g{{"BagCtrl", "DestinyCtrl", "HolyEquipCtrl", "OpenServerCtrl"}};
  Player& player = g.UseRealm();
  OpenServerGames() {
    g.Stub(Boss::GetMosterCfg, Value{{"name", "石魔"}, {"modelid", 3}, {"level", 80}});
    SetDay(2);
  }
  // The realm's day must be set before BeginDay, since its handlers ask the calendar which games
  // are open and which awards apply.
  void SetDay(int day) {
    player.Get<ServerCalendar>().SetOpenDays(day);
    player.BeginDay();
    g.Day(day);
    g.Advance(1);
  }
  // The awards are random, so the tests compare totals. The currency is left out because paying
  // with it would hide the gain; 0 leaves out nothing.
  int64_t CountAll(int but) {  // items in the bag, without the currency `but`
    int64_t count = 0;
    for (const ItemPtr& item : player.Get<Bag>().items)
      if (item->item_id != but) count += item->num;
    return count;
  }
  // This method hides the struct of the same name, hence the `::` inside it.
  void Kill(int monster) {
    ::Kill kill{.monster_id = monster, .is_boss = true};
    WorldEvents::TellKilled(player, kill);
    g.Advance(1);
  }
  // Shifts the clock by the distance between now and the wanted hour of today. From 10:00,
  // Set(19.8) adds 9.8 hours and gives 19:48, three minutes after the boss breaks free.
  void Set(double hour) {
    auto& calendar = player.Get<ServerCalendar>();
    calendar.ahead += calendar.Today() + hour * 3600 - calendar.Now();
  }
};

TEST_F(OpenServerGames, TheBountyIsClaimedTierByTier) {
  g.Open("OpenServer#Wanted");
  EXPECT_FALSE(g.Enabled("btnDo"));
  Kill(9);
  // The same boss again: it must not raise the count.
  Kill(9);
  EXPECT_TRUE(g.RedDot("btnDo"));
  EXPECT_EQ(g.Text("labCount"), "(1/1)") << "each boss counts once";
  const int64_t had = g.Count(276);
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_EQ(g.Count(276), had + 20);
  EXPECT_FALSE(g.Enabled("btnDo")) << "the next tier wants other bosses";
  g.Open("OpenServer#YoYo");
  g.Open("OpenServer#Wanted");
  EXPECT_LT(g.N("phBosses").As<XListView>()->getInnerPosition().x, 0) << "it begins with one that lives";
  // These seven and monster 9 fill the list, which is enough for the three tiers left. Together
  // those pay 50, so the total gain is 70.
  for (int boss : {8, 131, 132, 133, 11051, 11052, 11053}) Kill(boss);
  for (int tier = 2; tier <= 4; ++tier) g.Press("btnDo"), g.Advance(1);
  EXPECT_EQ(g.Count(276), had + 70);
  EXPECT_TRUE(OSWanted::HasGetAll());
  EXPECT_EQ(g.Remind("OpenServerWanted"), 0);
}

// The diamonds are paid once, even if the page closes while the wheels turn.
TEST_F(OpenServerGames, ARollIsPaidWhenTheWheelsStopOrThePageCloses) {
  const auto money = [&] { return CountMoney(player, tagAwardType::qatBindZS); };
  g.Open("OpenServer#YoYo");
  const int64_t had = money();
  g.Press("btnDo");
  // The second press comes while the wheels turn and must not send a request; the count of 1 below
  // proves it.
  g.Press("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(money(), had) << "the wheels still turn";
  g.Advance(8);
  const int64_t won = money();
  EXPECT_GT(won, had);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc2, 78), 1);
  EXPECT_TRUE(g.RedDot("btnDo"));
  g.Press("btnDo");
  g.Advance(0.5);
  // Closes the page half a second into the roll. The diamonds must still arrive, although the
  // wheels are no longer there to stop.
  g.Open("OpenServer#Wanted");
  g.Advance(1);
  EXPECT_GT(money(), won);
  g.Open("OpenServer#YoYo");
  g.Press("btnDo");
  EXPECT_NE(g.Notices(), "") << "no roll is left";
  // A recharge reaches a step of drawAddTimes, so the realm adds rolls and the dot comes back.
  player.Pay(6, 0);
  g.Advance(1);
  EXPECT_TRUE(g.RedDot("btnDo")) << "recharging brings more";
}

TEST_F(OpenServerGames, EachBoxCostsMoreAndTheQuestionNamesThePrice) {
  g.Open("OpenServer#GiftBox");
  const int64_t stones = g.Count(kBoxStone), had = CountAll(kBoxStone);
  for (int box = 1; box <= 3; ++box) {
    g.Press(g.Row("phList", box));
    g.Advance(0.5);
    g.Dialog().Ok();
    g.Advance(2);
    EXPECT_GT(g.Item(g.Row("phList", box)), 0);
  }
  // The boxes cost 1, 2 and 3 stones in turn, 6 in all.
  EXPECT_EQ(g.Count(kBoxStone), stones - 1 - 2 - 3);
  EXPECT_GT(CountAll(kBoxStone), had);
  const int asked = g.SentCount(ProtocolIDConst::Misc2, 81);
  g.Press(g.Row("phList", 4));
  g.Advance(0.5);
  ASSERT_TRUE(g.HasDialog());
  g.Dialog().Ok();
  EXPECT_EQ(g.Notices(), "七彩神石不足");
  // The client itself must refuse when the stones are short, so the number of requests stays the
  // same.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc2, 81), asked);
  EXPECT_EQ(g.Remind("OpenServerBox"), 0);
}

TEST_F(OpenServerGames, SmashesPerDayAreLimitedAndGrowWithRecharging) {
  g.Open("OpenServer#GoldenEgg");
  const int64_t had = CountAll(0);
  g.Press(g.N("phPos1"));
  g.Advance(2);
  EXPECT_GT(CountAll(0), had);
  g.Press(g.N("phPos2"));
  EXPECT_NE(g.Notices(), "");
  // Raises today's recharge far enough for one more smash, which lights the reminder.
  player.Pay(10, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("OpenServerGoldenEgg"), 1);
  // A smash is left now, so it is the open egg and not a lack of smashes that stops the request.
  g.Press(g.N("phPos1"));
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Misc, 229), 1) << "it is open already";
}

TEST_F(OpenServerGames, LayersHoldABossThatBreaksFreeInTheEvening) {
  SetDay(7);
  Set(10);
  player.SetAttr(CREATURE_LEVEL, 80);
  g.Advance(1);
  g.Open("OpenServer#Formation");
  g.Press("btnDo");
  g.Advance(1);
  EXPECT_EQ(g.Count(kLayerStone), 2);
  EXPECT_NE(g.Text("richLayer").find("1层"), std::string::npos);

  int told = 0;
  g.Stub(Boss::ShowRemindView, [&](const Boss::Notice& boss) { told = boss.monster; });
  // The boss is placed only if the player stands in the right scene.
  player.Get<Spot>().scene_id = 2;
  player.Update(1);
  EXPECT_EQ(told, 0);
  Set(19.8);
  // Two updates after the hour must free one boss, not two; the count of creatures below checks
  // this.
  player.Update(1);
  player.Update(1);
  g.Advance(1);
  EXPECT_EQ(told, 8991);
  EXPECT_EQ(std::ranges::count(player.Get<World>().creatures, 8991, &Creature::kind), 1);
  const int64_t had = g.Count(874);
  Kill(8991);
  EXPECT_EQ(g.Count(874), had + 10);
}

struct FormationBoss : SceneGame {
  FormationBoss() : SceneGame({"OpenServerCtrl"}) {}
};
TEST_F(FormationBoss, ItsNoticeEndsWithItsDeath) {
  constexpr int kId = 5;
  Boss::Notice notice;
  g.Stub(Boss::GetMosterCfg, Value{{"name", "石魔"}});
  g.Stub(Boss::ShowRemindView, [&](const Boss::Notice& boss) { notice = boss; });
  g.Role(CREATURE_LEVEL, 80);
  g.Recv(GamesCmd::kBossFree, 1);
  ASSERT_TRUE(notice.monster);
  AddMonster(kId, {104, 80}, {}, [&](SCVisibleObjEnter& boss) { boss.monster_id = notice.monster; });
  EXPECT_FALSE(notice.is_over());
  // The notice watches the boss in the scene, and health of 0 is what ends it.
  SetAttr(kId, CREATURE_HP_L, 0);
  EXPECT_TRUE(notice.is_over());
}

TEST_F(OpenServerGames, ABountyMayBeForAnyBossOfAScene) {
  Value posted = Cfg("SportsActivityCfg")["BossWanted"]["allBoss"];
  // Replaces the first entry with one that names a land and a place there but no monster. The page
  // then has to take the name from the scene.
  posted.Set(1, {{"nMain", 1}, {"nGrade", 2}});
  g.Open("OpenServer#Wanted");
  EXPECT_EQ(g.Text(g.Row("phBosses", 1)["labName"]), "古荒石魔");
  ::Kill kill{.monster_id = 5, .is_boss = true, .at = {1105, {}}};
  // Monster 5 is not named in the new entry: the kill counts because it is a boss in scene 1105.
  WorldEvents::TellKilled(player, kill);
  g.Advance(1);
  EXPECT_EQ(g.Text("labCount"), "(1/1)");
}

}  // namespace
