#include "realm/fights.h"
#include "tests/activity_game.h"

namespace {

constexpr int kNpc = 42;

struct LeagueTest : ActivityGame {
  LeagueTest() : ActivityGame({"ActivityWuLinCC"}) {}
  void StrikeDownOne() {
    for (Creature& who : player.Get<World>().creatures)
      if (who.type == EntityType::Role && who.hp > 0) {
        Strike(player, who, 1e6);
        break;
      }
    g.Pass(2.5);
  }
};

TEST_F(LeagueTest, IsWonByWhoStrikesMostDown) {
  Join(kNpc);
  ASSERT_TRUE(IsOpen("ActWuLinOpt") && IsOpen("ActWuLinAward"));
  EXPECT_EQ(g.Text("labMyRank"), "0");
  StrikeDownOne();
  const int rank = std::stoi(g.Text("labMyRank"));
  EXPECT_GT(rank, 0);
  for (int i = 0; i < 60 && g.Text("labMyRank") != "1"; ++i) StrikeDownOne();
  EXPECT_EQ(g.Text("labMyRank"), "1");

  const int64_t stones = g.Count(276);
  g.Pass(300, [] { return IsOpen("ActWuLinResult"); });
  ASSERT_TRUE(IsOpen("ActWuLinResult"));
  g.Advance(1);
  EXPECT_NE(g.Text("richRank1").find(player.name), std::string::npos);
  EXPECT_EQ(g.Count(276) - stones, Cfg("wlzbCfg")["rankAwards"][1]["awards"][2]["count"].Int());
  g.Pass(11);
  EXPECT_FALSE(IsOpen("ActWuLinResult")) << "it closes by itself";
  g.Pass(10);
  ExpectGone({"ActWuLinOpt", "ActWuLinAward"});
}

TEST_F(LeagueTest, PaysWhoeverStays) {
  Join(kNpc);
  const double had = player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD];
  g.Pass(21);
  EXPECT_GT(player.attrs[OBJ_ATTR::ACTOR_BIND_GOLD], had);
  g.Press("btnExit");
  g.Dialog().Ok();
  ExpectGone({"ActWuLinOpt", "ActWuLinAward"});
}

}  // namespace
