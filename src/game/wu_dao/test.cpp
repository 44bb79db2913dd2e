/*
 * Climbs the martial peak through the client's windows against the local server. The first test
 * stays until the round ends, the second leaves from the top and returns within the same round,
 * the third trades with the merchant and the last leaves in each way the fixture knows. Between
 * them they check that points open layers, that the order of arrival decides the awards and the
 * title, and that neither is paid twice in a round.
 */
#include "game/title/title_cc.h"
#include "realm/bag.h"
#include "tests/activity_game.h"
#include "tests/second_client.h"

namespace {

constexpr int kNpc = 703, kBadge = 741, kLayers = 10, kTitle = 63;

struct PeakTest : ActivityGame {
  PeakTest() : ActivityGame({"ActivityWuDaoCC", "ShopCtrl", "TitleCtrl", "ChatCtrl"}, 10) {}
  int GetLayer() const { return player.Get<Spot>().scene_id - 1310; }
  // The same rule as at the server: the guide is ten times the scene, the merchant one more. It
  // changes with each layer, so it has to be asked anew after a climb.
  int Guide() const { return player.Get<Spot>().scene_id * 10; }
  // Six victories of at least 10 points each give the 60 that the second layer needs. The wait is
  // for a foe to be there.
  void WinPoints() {
    for (int i = 0; i < 6; ++i) {
      g.Pass(30, [&] { return FindFoe() != nullptr; });
      StrikeDown();
    }
    g.Pass(0.5);
  }
};

TEST_F(PeakTest, IsClimbedLayerByLayerAndPaysTheFirst) {
  Join(kNpc);
  ASSERT_TRUE(IsOpen("ActWuDaoOpt"));
  g.Press("btnExit");
  EXPECT_EQ(g.Dialog().Text(), L("GodEquipComing.Tip19"));
  // Cancelling keeps the role in the peak, which the rest of the test needs.
  g.Dialog().Cancel();
  g.Advance(1);
  EXPECT_EQ(g.Text("richPoint"), "积分达到：0/60");
  EXPECT_EQ(g.Text("labNext"), "二层奖励");
  Talk(Guide());
  EXPECT_EQ(GetLayer(), 1) << "the next layer needs points";

  for (int layer = 2; layer <= kLayers; ++layer) {
    WinPoints();
    Talk(Guide());
    ASSERT_EQ(GetLayer(), layer);
    ASSERT_TRUE(IsOpen("ActWuDaoNext"));
    // The player has to be ahead of the townsfolk in every layer; first place in the tenth brings
    // the title.
    EXPECT_NE(g.Text("richRank").find("第1个"), std::string::npos) << g.Text("richRank");
    EXPECT_TRUE(g.Item("phList"));
    g.Press("btnSure");
  }
  // There is no layer after the tenth, so the panel shows the names of those at the top instead.
  EXPECT_FALSE(g.Visible("labNext"));
  EXPECT_NE(g.Text("phTop").find(player.name), std::string::npos) << g.Text("phTop");

  // Counted before the end, because a role that stays at the top gets its awards only then.
  const int64_t stones = g.Count(276);
  g.Pass(600, [&] { return g.Count(276) > stones; });
  EXPECT_EQ(g.Count(276) - stones, 5);
  g.Pass(17);
  ExpectGone({"ActWuDaoOpt"});
  EXPECT_EQ(player.Get<Spot>().scene_id, kTown.scene_id);

  EXPECT_TRUE(TitleCC::Instance->GetIsActive(kTitle));
  // Joining puts a player into a new round, which ends the title of the last one even for the
  // champion itself.
  Join(kNpc);
  EXPECT_FALSE(TitleCC::Instance->GetIsActive(kTitle)) << "others may win it now";
}

// Only the order of arrival counts.
TEST_F(PeakTest, PaysAtOnceWhenThePlayerLeavesFromTheTopAndNoLayerTwice) {
  // A second player stays in the peak while the role is out, so the role comes back to the same
  // round and its points.
  SecondClient other(player.server, "故人");  // the round goes on
  other.Talk(kNpc);
  Join(kNpc);
  // Talks to the guide of each layer in turn. Without enough points the role stays where it is, so
  // the result is the highest layer open to it.
  auto climb = [&] {
    for (int layer = 2; layer <= kLayers; ++layer) Talk(Guide());
    return GetLayer();
  };
  while (climb() < kLayers) WinPoints();
  const int64_t stones = g.Count(276), gems = g.Count(268);
  auto leave = [&] {
    Feature::CloseViewByDef("ActWuDaoNext");
    g.Press("btnExit");
    g.Dialog().Ok();
    ExpectGone({"ActWuDaoOpt"});
  };
  leave();
  EXPECT_EQ(g.Count(276) - stones, 5);
  // The server holds the news back for three seconds.
  g.Pass(4);
  EXPECT_NE(g.Notices().find("奖励已放入背包"), std::string::npos) << "after the loading screen";
  EXPECT_TRUE(TitleCC::Instance->GetIsActive(kTitle));
  const int64_t had = g.Count(268);
  EXPECT_GT(had, gems);
  Join(kNpc);
  EXPECT_EQ(climb(), kLayers) << "the points are still there";
  leave();
  // The second climb and the second departure add nothing: neither the layers nor the top pay
  // again in this round.
  EXPECT_EQ(std::pair(g.Count(268), g.Count(276)), std::pair(had, stones + 5));
}

TEST_F(PeakTest, HasAMerchantWhoTakesDiamondsAndBadges) {
  Join(kNpc);
  Talk(Guide() + 1);
  ASSERT_TRUE(IsOpen("ActWuDaoShop"));
  auto buy = [&](int row) { g.Press(g.Row("phList", row)["btnDo"]); };
  auto is_sold = [&](int row) { return g.Row("phList", row)["imgDone"].IsVisible(); };
  // Row 3 is the first that costs badges, after two for diamonds.
  buy(3);
  EXPECT_FALSE(is_sold(3)) << "without badges";
  Give(player, {{"type", 0}, {"id", kBadge}, {"count", 100}});
  g.Advance(4);
  buy(3);
  EXPECT_TRUE(is_sold(3));
  EXPECT_LT(g.Count(kBadge), 100);

  const int64_t badges = g.Count(kBadge);
  buy(1);
  EXPECT_TRUE(is_sold(1));
  EXPECT_EQ(g.Count(kBadge), badges) << "that was for diamonds";
  for (int left = 5; left > 0; --left) {
    ASSERT_TRUE(g.Enabled("btnRefresh")) << left;
    // Refreshes and buys at once: the purchase must not fall on the goods that take the place of
    // row 2.
    g.PressBoth("btnRefresh", g.Row("phList", 2)["btnDo"]);
    EXPECT_FALSE(is_sold(2)) << "what has come instead";
    g.Advance(4);
  }
  // Row 1 was bought before; the refreshes put other goods there, which are for sale.
  EXPECT_FALSE(is_sold(1));
  EXPECT_FALSE(g.Enabled("btnRefresh"));
}

TEST_F(PeakTest, ClosesItsWindowsWhenTheRoleLeaves) { LeaveEachWay(kNpc, {"ActWuDaoOpt"}); }

}  // namespace
