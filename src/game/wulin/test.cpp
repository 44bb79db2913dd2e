/*
 * Fights in the martial league through the client against the local server, in places with a
 * second client in the same round. The tests cover the rank by victories, the regular payments,
 * the result at the end, also for a dead role, and the hours at which the league is open. Others
 * rename the player, leave in several ways or compare what two players are told, since time and
 * ranking belong to the round and not to one player.
 */
#include "game/wulin/commands.h"
#include "net/messages/system_0_combat.h"
#include "net/messages/system_26.h"
#include "realm/bag.h"
#include "realm/fights.h"
#include "tests/activity_game.h"
#include "tests/second_client.h"

namespace {

constexpr int kNpc = 702;

struct LeagueTest : ActivityGame {
  LeagueTest() : ActivityGame({"ActivityWuLinCC", "ChatCtrl", "FuhuoCtrl"}) {}
  // Strikes the first living role in the player's world, with far more damage than it should need,
  // and does nothing if there is none. It takes the player as an argument so that the second
  // client can fight, too.
  static void StrikeDownOne(Player& player) {
    for (Creature& who : player.Get<World>().creatures)
      if (who.type == EntityType::Role && who.hp > 0) return Strike(player, who, 1e6);
  }
  // The pause lets the victory reach the window. It also uses up the round: 40 victories take 100
  // seconds.
  void StrikeDownOne() { StrikeDownOne(player), g.Pass(2.5); }
};

TEST_F(LeagueTest, IsWonByTheMostVictories) {
  Join(kNpc);
  ASSERT_TRUE(IsOpen("ActWuLinOpt") && IsOpen("ActWuLinAward"));
  EXPECT_EQ(g.Text("labMyRank"), "0");
  StrikeDownOne();
  const int rank = std::stoi(g.Text("labMyRank"));
  EXPECT_GT(rank, 0);
  // 41 victories at 100 points are 4,100, which has to be more than the townsfolk gain in that
  // time.
  for (int i = 0; i < 40; ++i) StrikeDownOne();
  EXPECT_EQ(g.Text("labMyRank"), "1");

  const int64_t stones = g.Count(276);
  g.Pass(300, [] { return IsOpen("ActWuLinResult"); });
  ASSERT_TRUE(IsOpen("ActWuLinResult"));
  g.Advance(1);
  // The server ends the payments with a time of 0, which closes this window.
  EXPECT_FALSE(IsOpen("ActWuLinAward")) << "there is no next one";
  EXPECT_NE(g.Text("richRank1").find(player.name), std::string::npos);
  EXPECT_EQ(g.Count(276) - stones, Cfg("wlzbCfg")["rankAwards"][1]["awards"][2]["count"].Int());
  g.Pass(11);
  EXPECT_FALSE(IsOpen("ActWuLinResult")) << "it closes by itself";
  EXPECT_EQ(g.Text("labMyRank"), "1");
  g.Pass(10);
  ExpectGone({"ActWuLinOpt", "ActWuLinAward"});
}

TEST_F(LeagueTest, ADeadRoleSeesTheResultOnceItLives) {
  Join(kNpc);
  // Late in the round, so that the role is still dead when it ends within the next 30 seconds.
  g.Pass(290);
  player.SetAttr(OBJ_ATTR::CREATURE_HP_L, 0);
  WorldEvents::TellDied(player, "白衣");
  g.Pass(30, [] { return !Activity::curAct(); });
  g.Pass(2);
  EXPECT_TRUE(g.Visible("btnSure"));
  g.Pass(11);
  EXPECT_FALSE(IsOpen("ActWuLinResult"));
}

TEST_F(LeagueTest, SaysWhenItIsOpen) {
  // 13:30, in the gap between the two spans that the notice names.
  TurnTo(13.5);
  g.Pass(16);
  Talk(kNpc);
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "活动尚未开启（01:00-13:00、14:00-24:00）");
}

TEST_F(LeagueTest, ALateRoundHasTheTimeUntilItCloses) {
  // 12:57, three minutes before the league closes at 13:00. The round is cut to that, so the time
  // shown begins with two minutes and some seconds.
  TurnTo(12.95);
  Join(kNpc);
  const std::string time = g.Text("labTime");
  EXPECT_TRUE(time.starts_with("00:02:")) << time;
}

TEST_F(LeagueTest, KeepsTheRankOfARenamedPlayer) {
  Join(kNpc);
  for (int i = 0; i < 40; ++i) StrikeDownOne();
  ASSERT_EQ(g.Text("labMyRank"), "1");
  Give(player, {{"id", 241}, {"count", 1}});
  CSRenameReq request;
  // The request names the very item to use; the one just given is the last in the bag.
  request.item_series = player.Get<Bag>().items.back()->series;
  request.rename_name = "听雨";
  player.Recv(request.msg_type, request.Encode().Bytes());
  ASSERT_EQ(player.name, "听雨");
  g.Pass(3);
  // The ranking finds players by name, so it has to take over the new one or the rank would fall
  // to 0.
  EXPECT_EQ(g.Text("labMyRank"), "1");
}

TEST_F(LeagueTest, PaysRegularlyWhileTheRoleStays) {
  Join(kNpc);
  const double had = player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD];
  // One second more than the interval between payments.
  g.Pass(21);
  EXPECT_GT(player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD], had);
  g.Press("btnExit");
  g.Dialog().Ok();
  ExpectGone({"ActWuLinOpt", "ActWuLinAward"});
}

TEST_F(LeagueTest, ClosesItsWindowsWhenTheRoleLeaves) {
  LeaveEachWay(kNpc, {"ActWuLinOpt", "ActWuLinAward"});
  // The league changes whom the role may attack; leaving has to restore the peaceful mode.
  EXPECT_EQ(int(player.attrs[OBJ_ATTR::ACTOR_PK_MODE]), GameEnum::ATTACK_MODE_PEACE) << "as before";
}

TEST_F(LeagueTest, IsTheSameForAllPlayers) {
  SecondClient other(player.server, "故人");
  Join(kNpc);
  // The other player joins 20 seconds later but has to be told the time left of the same round,
  // not a full one.
  g.Advance(20);
  other.Talk(kNpc);
  ASSERT_EQ(other.player.Get<Spot>().scene_id, player.Get<Spot>().scene_id);
  const std::string told = other.Last(ActivityCmd::kInfo);
  MsgReader info(told);
  info.UInt();  // which activity it is
  const std::string time = g.Text("labTime");
  int minutes = 0, seconds = 0;
  // Starts at the first colon and so skips the hours: 00:02:05 gives 2 and 5, which makes 125
  // seconds.
  ASSERT_EQ(std::sscanf(time.c_str() + time.find(':'), ":%d:%d", &minutes, &seconds), 2) << time;
  // The window and the message may be a second apart.
  EXPECT_NEAR(info.UInt(), minutes * 60 + seconds, 1);

  StrikeDownOne();
  StrikeDownOne(other.player);
  // Updates the second player directly, so that its client is told the new ranking.
  other.player.Update(0.1);
  g.Pass(3);
  EXPECT_NE(g.Text("phRank").find("故人"), std::string::npos) << g.Text("phRank");
  EXPECT_NE(other.Last(WulinCmd::kRanks).find(player.name), std::string::npos);

  // Losing the link has to bring the role back to town without ending the round for the others.
  other.player.Leave();  // its link is lost
  EXPECT_EQ(other.player.Get<Spot>().scene_id, kTown.scene_id);
  g.Pass(1);
  EXPECT_TRUE(IsOpen("ActWuLinOpt")) << "the others go on";
}

}  // namespace
