/*
 * Plays the treasure round through the client's windows against the local server: one test wins
 * the box, one kills the townsman who took it, one watches it with a second client, and the last
 * leaves the activity. TakeBox brings a test to the point where the player owns the box, and needs
 * Join before it.
 */
#include "game/duo_bao/commands.h"
#include "game/guaji/guaji_ctrl.h"
#include "game/scene/scene.h"
#include "tests/activity_game.h"
#include "tests/second_client.h"

namespace {

constexpr int kNpc = 704;

struct TreasureTest : ActivityGame {
  TreasureTest() : ActivityGame(InScene({"ActivityDuoBaoCC"}), 16) {
    player.SetAttr(OBJ_ATTR::CREATURE_HP_L, 1e6);  // the townsfolk strike hard
  }
  std::string Owner() { return g.Text("richBelong"); }
  void TakeBox() {
    StrikeDown();
    g.Pass(3, [&] { return g.Visible("btnPickupBox"); });
    g.Press("btnPickupBox");
    g.Pass(15, [&] { return Owner() == player.name; });
    ASSERT_EQ(Owner(), player.name);
  }
};

TEST_F(TreasureTest, IsWonByHoldingTheBoxUntilItOpens) {
  Join(kNpc);
  ASSERT_TRUE(g.Visible("btnBoss"));
  const std::string usual = g.Text("labAward");
  TakeBox();
  EXPECT_TRUE(g.Visible("btnRobBox")) << "it can't be opened yet";
  EXPECT_NE(g.Text("labAward"), usual) << "the owner of the box gains more";
  EXPECT_FALSE(g.Text("labOpenTime").empty());
  g.Press("btnRobBox");
  EXPECT_NE(g.Notices().find(L("ActDuoBao.Tip7")), std::string::npos) << g.Notices();

  g.Pass(65, [&] { return g.Visible("btnOpenBox"); });
  // Counted right before the press, so what was gained while waiting stays out of the 10 stones of
  // the prize.
  const int64_t stones = g.Count(276);
  g.Press("btnOpenBox");
  g.Advance(1);
  ASSERT_TRUE(IsOpen("ActDuoBaoResult"));
  EXPECT_NE(g.Text("richRank1").find(player.name), std::string::npos);
  EXPECT_EQ(g.Count(276) - stones, 10);
  g.Pass(17);
  ExpectGone({"ActDuoBaoOpt", "ActDuoBaoResult"});
}

TEST_F(TreasureTest, TheBoxIsLostByADeadOwner) {
  Join(kNpc);
  StrikeDown();
  g.Pass(30, [&] { return g.Visible("btnRobBox"); });
  const std::string thief = Owner();
  ASSERT_NE(thief, L("Common.No")) << "the townsfolk want it, too";
  g.Press("btnRobBox");
  ASSERT_TRUE(GuajiCtrl::Instance->GetTargetObj());
  // A creature's name can go on after the name that the window shows, so its start is compared.
  for (Creature& who : player.Get<World>().creatures)
    if (who.name.starts_with(thief)) Strike(player, who, 1e7);
  g.Pass(1);
  EXPECT_TRUE(g.Visible("btnPickupBox"));
}

TEST_F(TreasureTest, HasOneBoxForAllPlayers) {
  SecondClient other(player.server, "故人");
  other.Talk(kNpc);
  Join(kNpc);
  TakeBox();
  // TellNews runs in a player's own Update, so the second client hears of the owner through this
  // call.
  other.player.Update(0.1);
  EXPECT_GE(other.Count(DuoBaoCmd::kBox), 1) << "the others hear of it";
  player.SetAttr(OBJ_ATTR::CREATURE_HP_L, 0);
  g.Pass(1);
  EXPECT_EQ(Owner(), L("Common.No"));
}

TEST_F(TreasureTest, LeavesNothingBehind) { LeaveEachWay(kNpc, {"ActDuoBaoOpt"}); }

}  // namespace
