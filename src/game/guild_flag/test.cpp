/*
 * Plays the fight for flags through dialog, panel and result window, with JoinGuild and Join as
 * the way in. Taking a flag means striking down its creature, after which the panel's texts show
 * holder and rate. One test needs no game and checks how Ranking sums up guilds.
 */
#include "realm/activity.h"
#include "realm/fights.h"
#include "tests/activity_game.h"

namespace {

struct GuildFlagTest : ActivityGame {
  GuildFlagTest() : ActivityGame({"ActivityGuildFlagCC", "ChatCtrl"}) {}
  void TakeFlag(int kind) {
    // Stops at the first creature of that kind, so the loop does not go on over the list after the
    // strike.
    for (Creature& who : player.Get<World>().creatures)
      if (who.kind == kind) {
        Strike(player, who, 1e6);
        break;
      }
    g.Pass(3);
  }
};

TEST_F(GuildFlagTest, PaysMoreForEachFlag) {
  Talk(742);
  g.Press("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "加入行会后才能参加");
  JoinGuild();
  Join(742);
  g.Pass(3);
  EXPECT_EQ(g.Text("labRate"), L("ActGuildFlag.Tip5", {1}));
  TakeFlag(471);
  TakeFlag(472);
  // Two flags on top of the base factor of 1 make 3.
  EXPECT_EQ(g.Text("labRate"), L("ActGuildFlag.Tip5", {3}));
  const std::string holder = g.Text("richflag1");
  EXPECT_NE(holder.find(People::Me(player).guild), std::string::npos) << holder;
  TakeFlag(471);
  EXPECT_EQ(g.Text("richflag1"), holder) << "it was theirs already";

  const int64_t stones = g.Count(276);
  g.Pass(320, [] { return IsOpen("ActGuildFlagResult"); });
  ASSERT_TRUE(IsOpen("ActGuildFlagResult"));
  g.Advance(1);
  EXPECT_GT(g.Count(276), stones);
  g.Pass(20);
  ExpectGone({"ActGuildFlagOpt", "ActGuildFlagAward", "ActGuildFlagResult"});
}

TEST_F(GuildFlagTest, LeavesNothingBehind) {
  JoinGuild();
  LeaveEachWay(742, {"ActGuildFlagOpt", "ActGuildFlagAward"});
}

TEST(GuildRanking, PointsCountForThePresentGuildOfAPlayer) {
  Ranking ranking;
  ranking.Add({"剑客", "听雨阁", 100});
  ranking.Add({"剑客", "凌云阁", 20});
  // All points of a player follow him to his latest guild: 100 earned before the change and 20
  // after it make 120.
  EXPECT_EQ(ranking.OfGuilds().GetPoints("凌云阁"), 120);
}

TEST_F(GuildFlagTest, GivesMoreOnLaterDays) {
  auto first = [&](int day) {
    g.Day(day);
    Talk(742);
    const std::string awards = g.Text("phList");
    Feature::CloseViewByDef("ActGuildFlagNpc");
    return awards;
  };
  const int day = int(Cfg("GuildCaptureCfg")["nOpenDay"].Int());
  // nOpenDay is the first day with the later awards, so the day before it still shows the earlier
  // ones.
  EXPECT_NE(first(day - 1), first(day));
}

}  // namespace
