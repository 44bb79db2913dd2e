/*
 * Plays the trial against the local server, mostly by pressing buttons in the client's windows and
 * then comparing texts, item counts and attributes. Fights go through StrikeDown, and time moves
 * only as far as a test lets it pass. Two tests hand the client a message directly to fix what it
 * is told, and the daily limit is tried with a second client that sends its requests by itself.
 */
#include "game/vip/api.h"
#include "realm/bag.h"
#include "realm/fights.h"
#include "realm/skills.h"
#include "tests/activity_game.h"
#include "tests/second_client.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kOrder = 7301, kBook = 7302;

struct InnerQuestTest : ActivityGame {
  InnerQuestTest() : ActivityGame({"ActivityInnerCC"}) {}
  void StrikeDown(int kind) {
    // Strikes the first living creature of the kind and lets half a second pass. The test fails if
    // there is none, so a boss that hasn't appeared is noticed.
    for (Creature& who : player.Get<World>().creatures)
      if (who.kind == kind && who.hp > 0) return Strike(player, who, 1e7), g.Pass(0.5);
    FAIL() << "there is none";
  }
};

TEST_F(InnerQuestTest, ItsLootPaysForQuests) {
  Talk(744);
  EXPECT_FALSE(g.N("phGrades")["btnTake"].IsEnabled());
  Join(744);
  ASSERT_TRUE(IsOpen("ActInnerOpt"));
  for (int i = 0; i < 5; ++i) StrikeDown(13821);
  EXPECT_EQ(g.Count(kOrder), 10);
  // The five kills have already used 2.5 seconds of the wait, so 90 more are enough.
  g.Pass(90);
  StrikeDown(13820);
  EXPECT_EQ(g.Count(kBook), 5);
  g.Press("btnExit");
  g.Dialog().Ok();
  ExpectGone({"ActInnerOpt"});

  Talk(744);
  const std::string left = g.Text("richDesc");
  g.Press(g.Row("phGrades", 1)["btnTake"]);
  EXPECT_EQ(g.Count(kOrder), 0);
  EXPECT_NE(g.Text("richDesc"), left);
}

TEST_F(InnerQuestTest, LimitsTheQuestsOfADay) {
  const Value cfg = Cfg("InnerQuestCfg");
  const int64_t price = cfg["QuestList"][1]["needCount"].Int(), most = cfg["nTimes"].Int();
  // There are orders for one quest more than allowed, so the last request can fail only at the
  // limit. With a limit of 3 and a price of 10, 40 orders leave 10.
  const Value orders{{"type", 0}, {"id", kOrder}, {"count", (most + 1) * price}};
  SecondClient role(player.server, "故人");
  Give(role.player, orders);
  for (int64_t quest = 0; quest <= most; ++quest) role.Talk(744, "quest,1");
  EXPECT_EQ(Count(role.player, orders), price);
}

// The server sends whole seconds, with each kill.
TEST_F(InnerQuestTest, CountsTheSecondsUntilTheBossEvenly) {
  Join(744);
  g.Recv(ProtocolIDConst::Misc2, 69, Int(30), Short(0));
  g.Advance(0.5);
  g.Recv(ProtocolIDConst::Misc2, 69, Int(29), Short(1));
  g.Advance(0.1);
  // 30 - 0.5 - 0.1 is 29.4, shown as 30. Had the second message restarted the count, 28.9 would
  // show as 29.
  EXPECT_EQ(g.Text(g.Row("phList", 1)["labTime"]), "00:00:30");
}

// The role revives at the entrance.
TEST_F(InnerQuestTest, GoesOnAfterARevival) {
  Join(744);
  StrikeDown(13821);
  const std::string kills = g.Text("richMonster");
  g.Pass(90);
  player.SetAttr(CREATURE_HP_L, 0);
  Revive(player);
  // The wait was over before the death, so the new boss needs no further 90 seconds.
  g.Pass(1);
  EXPECT_EQ(g.Text("richMonster"), kills);
  StrikeDown(13820);
  EXPECT_EQ(g.Count(kBook), 5);
}

TEST_F(InnerQuestTest, TheHintToLeaveClosesWithThePanel) {
  g.Stub(VipApi::HasOpenQuest, true);
  Join(744);
  Give(player, {{"type", 0}, {"id", kOrder}, {"count", 60}});
  g.Pass(1);
  ASSERT_TRUE(g.HasDialog());
  Transfer(player, {2, {100, 10}});
  g.Pass(1);
  EXPECT_FALSE(g.HasDialog());
}

TEST_F(InnerQuestTest, LeavesNothingBehind) { LeaveEachWay(744, {"ActInnerOpt"}); }

TEST_F(InnerQuestTest, ExchangesBooks) {
  Talk(745);
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("Inner.Tip18"));
  Give(player, {{"type", 0}, {"id", kBook}, {"count", 12}});
  g.Pass(0.5);
  const int64_t stones = g.Count(276);
  g.Press("btnDo");
  // One exchange takes ten of the twelve books.
  EXPECT_EQ(g.Text("labCount"), "2");
  EXPECT_GT(g.Count(276), stones);
}

TEST_F(InnerQuestTest, TheShieldCostsUnboundDiamonds) {
  player.SetAttr(ACTOR_DIAMOND, 0);
  // Plenty of bound diamonds, which must not pay for the shield.
  player.SetAttr(ACTOR_BIND_DIAMOND, 5000);
  Talk(746);
  g.Press("btnOpen");
  g.Dialog().Cancel();
  player.SetAttr(ACTOR_DIAMOND, 150);
  g.Pass(0.5);
  g.Press("btnOpen");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(player.attrs[ACTOR_DIAMOND], 50);
  EXPECT_EQ(player.attrs[ACTOR_INNER_SHIELD], 1);
  EXPECT_TRUE(player.Get<Passives>().of_line.contains("InnerShield"));
  Talk(746);
  g.Press("btnClose");
  EXPECT_EQ(player.attrs[ACTOR_INNER_SHIELD], 0);
  EXPECT_FALSE(player.Get<Passives>().of_line.contains("InnerShield"));
}

TEST_F(InnerQuestTest, ClosesOnceWhenTheFirstDaysQuestsAreDone) {
  g.Day(1);
  g.Recv(ProtocolIDConst::Misc2, 68, Char(Cfg("InnerQuestCfg")["nTimes"].Int()));
  Talk(744);
  EXPECT_FALSE(IsOpen("ActInnerNpc"));
  Talk(744);
  EXPECT_TRUE(IsOpen("ActInnerNpc"));
}

}  // namespace
