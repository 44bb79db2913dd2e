/*
 * Plays whole visits to a dungeon of materials, with the client's windows and controller on one
 * side and the local server's player on the other. A test sends a request or presses a button,
 * lets time pass so that both sides can react, then compares windows, bag and diamonds. Clear
 * replaces the fight, but raises the same kill event that the server counts. The expected amounts
 * follow the game's tables and change with them.
 */
#include "game/dungeon/material/dungeon_cc.h"
#include "game/guaji/api.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/dungeon.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSys = ProtocolIDConst::Misc, kTicket = 1697, kFeathers = 2093;

struct MaterialTest : testing::Test {
  Game g{{"GameMapHelper", "MapLoading", "GuajiCtrl", "FightCtrl", "SkillCtrl", "Scene", "BossCtrl",
          "BagCtrl", "NobilityCtrl", "QuestCtrl", "FubenCtrl", "FubenMutilCtrl", "DungeonCtrl"}};
  Player& player = g.UseRealm();
  DungeonCC& cc = *DungeonCC::Instance;
  MaterialTest() { g.Advance(2); }

  // Kills all monsters.
  void Clear() {
    // The kill is filled in before the removal, because `foe` points into the world's list, and
    // each round searches that list anew. The last kill leads to Win on the server, and the Pass
    // gives its message time to arrive.
    while (Creature* foe = FindFoe()) {
      Kill kill{.obj_id = foe->id, .monster_id = foe->kind, .at = player.Get<Spot>()};
      player.Get<World>().Remove(player, foe->id);
      WorldEvents::TellKilled(player, kill);
    }
    g.Pass(1);
  }
  Creature* FindFoe() {
    for (Creature& who : player.Get<World>().creatures)
      if (who.type == EntityType::Monster) return &who;
    return nullptr;
  }
  bool IsAway() { return player.Get<Spot>().fuben_id != 0; }
};

TEST_F(MaterialTest, ARunIsCountedDownAndItsAwardTakenTwice) {
  const int64_t tickets = g.Count(kTicket);
  const double diamonds = player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND];
  g.Open("Dungeon");
  EXPECT_EQ(g.Item("phItem"), kFeathers);
  g.Press("btnDo");
  Guaji::TurnOff();  // a lucky strike would kill a monster
  g.Pass(1);
  ASSERT_TRUE(IsAway());
  EXPECT_EQ(g.Count(kTicket), tickets - 5);
  EXPECT_EQ(g.Text("labTitle"), "灵羽谷");
  EXPECT_EQ(g.Text("richLeft"), "剩余怪物：11");
  Clear();
  EXPECT_EQ(g.Text("richLeft"), "剩余怪物：0");
  g.Pass(8);
  g.Press("btn2");  // the choice doesn't expire
  g.Pass(1);
  EXPECT_EQ(g.Count(kFeathers), 20);
  EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND], diamonds - 198);
  EXPECT_FALSE(IsAway());
  EXPECT_EQ(cc.GetTimes(1).used, 1);
}

// The link is lost before the choice, or the player leaves without one.
TEST_F(MaterialTest, NoAwardIsLostOrPaidTwice) {
  cc.SendEnter(1);
  g.Pass(1);
  Clear();
  Feature::CloseViewByDef("DungeonVictory");
  g.Advance(1);
  player.Leave();
  player.Enter();
  g.Pass(2);
  EXPECT_TRUE(Feature::IsOpenByDef("DungeonVictory"));
  FubenMulti::SendExitReq(0);
  // The exit has already given the award once. The request after the first check names dungeon 1
  // while no award waits, so the second check must still find 10 and not 30.
  for (int i = 0; i < 2; ++i) {
    g.Pass(1);
    EXPECT_EQ(g.Count(kFeathers), 10);
    cc.SendGetAward(1, true);
  }
}

// The first tier of nobility allows a third visit, which costs diamonds, and spares fights that were won once.
TEST_F(MaterialTest, WithNobilityAWonDungeonIsSwept) {
  cc.SendEnter(1);
  g.Pass(1);
  Clear();
  g.Press("btn1");
  g.Pass(1);
  g.Open("Dungeon");
  for (int visit : {2, 3}) {
    const double diamonds = player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND];
    EXPECT_EQ(g.N("btnDo").GetText(), "扫荡");
    g.Press("btnDo");
    // On the server a second request would claim the waiting award and begin the next visit at its
    // own price, so this tap must not become one.
    g.Tap(g.N("btnDo"));  // a double tap pays once
    g.Pass(1);
    EXPECT_FALSE(IsAway());
    EXPECT_EQ(g.Visible("btn2"), visit == 2) << "what was bought isn't doubled";
    if (visit == 2) g.Press("btn1");
    g.Pass(7);  // without a press the award is taken automatically
    EXPECT_EQ(g.Count(kFeathers), 10 * visit);
    EXPECT_EQ(player.attrs[ACTOR_BIND_DIAMOND] + player.attrs[ACTOR_DIAMOND],
              diamonds - (visit == 2 ? 0 : 298));
  }
  g.Press("btnDo");
  EXPECT_NE(g.Notices().find("次数不足"), std::string::npos);
  player.Get<ServerCalendar>().ahead += 86400;
  player.BeginDay();
  g.Pass(1);
  EXPECT_EQ(cc.GetTimes(1).used, 0);
}

TEST_F(MaterialTest, AVisitThatBeganBeforeMidnightDoesNotCountForTheNewDay) {
  cc.SendEnter(1);
  g.Pass(1);
  player.Get<ServerCalendar>().ahead += 86400;
  g.Pass(1);
  // The first round ends the visit from before midnight, which leaves the count at 0. The visit
  // entered at the end of that round belongs to the new day and raises it to 1.
  for (int used : {0, 1}) {
    Clear();
    g.Press("btn1");
    g.Pass(1);
    EXPECT_EQ(cc.GetTimes(1).used, used);
    cc.SendEnter(1);
    g.Pass(1);
  }
}

TEST_F(MaterialTest, ThePriceOfTheTreasuryDependsOnTheMerges) {
  const Value table = DungeonCC::GetMaterialCfg(), row = DungeonCC::GetOneMaterialCfg(7);
  // The price of a closed case isn't compared. After one merge the price is 298 on day 1 and 398
  // on day 8. After two merges the last entry of the row applies whatever the day, so day 1 costs
  // 398 already.
  struct {
    int merges, day;
    bool is_open;
    int price;
  } cases[] = {{0, 0, false, 5}, {1, 1, true, 298}, {1, 8, true, 398}, {2, 1, true, 398}};
  for (auto [merges, day, is_open, price] : cases) {
    EXPECT_EQ(VisitTerms::IsOpen(row, 100, 0, merges, day), is_open) << merges << " " << day;
    if (is_open) {
      EXPECT_EQ(VisitTerms::Get(table, row, 0, merges, day).double_price, price) << merges << " " << day;
    }
  }
}

}  // namespace
