/*
 * Plays the mine from end to end, with the client and the local server in one Game. One test goes
 * from the keeper's dialog through all veins and a better pick to the way out, the other uses up
 * the visits of a day. Both act through the buttons of the windows and let game time pass in
 * between.
 */
#include "boot/modules.h"
#include "game/ad/api.h"
#include "game/mining/api.h"
#include "game/scene/api.h"
#include "game/scene/scene.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/game.h"

namespace {

constexpr int kMine = 1151;

// `g` must stay declared before `player`, which is initialized from it. The constructor waits
// until the role stands in the town, where both tests begin.
struct MiningTest : testing::Test {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  MiningTest() {
    g.Stub(Ad::ShowAdChargeFirst, [] {});
    IsAt(kTown.scene_id);
  }
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  // Tells the server of the talk directly, so the role needn't walk there; instead it checks that
  // the keeper's tile is free.
  void Talk() {
    for (const Creature& who : player.Get<World>().creatures)
      if (who.type == EntityType::Npc && who.kind == 8106) {
        EXPECT_TRUE(IsFree({kTown.scene_id, who.at}));
        WorldEvents::TellTalked(player, who, "");
        return g.Advance(1);
      }
    FAIL() << "nobody leads there";
  }
};

TEST_F(MiningTest, MinesAllVeinsAndThenOffersABetterPick) {
  const int64_t had = g.Count(247);
  Talk();
  g.Press("btnDo");
  ASSERT_TRUE(IsAt(kMine));
  g.Advance(1);
  EXPECT_TRUE(Mining::inMiningFB());
  const int veins = int(Value(g.Text("labLeft")).Int());
  EXPECT_GT(veins, 5);
  // Stops one vein short of the end, so that the 20 pieces given next are in the bag when the last
  // vein is dug and the offer is decided. With 6 veins, one piece each: 5 more than before, then
  // 25, then 26, and 6 after the pick has cost 20.
  g.Pass(100, [&] { return g.Count(247) == had + veins - 1; });
  Give(player, {{"type", 0}, {"id", 247}, {"count", 20}});
  g.Pass(50, [] { return Feature::IsOpenByDef("MiningUpView"); });
  ASSERT_TRUE(Feature::IsOpenByDef("MiningUpView")) << "some is left that it can't reach";
  EXPECT_EQ(g.Count(247), had + veins + 20);
  g.Advance(5);
  const MainRole& role = *Scene::Instance->GetMainRole();
  EXPECT_GT(role.GetModel()->GetHeight(), 0) << "it stands there still";
  g.Advance(3.5);
  const std::string finds = g.Text("richNow");
  g.Press("btnDo");
  EXPECT_NE(g.Text("richNow"), finds);
  EXPECT_EQ(g.Count(247), had + veins);
  // The question whether to leave is expected once this window is closed.
  Feature::CloseViewByDef("MiningUpView");
  g.Advance(1);
  EXPECT_EQ(g.Dialog().Text(), L("Dungeon.MineIsEmpty"));
  g.Dialog().Ok();
  ASSERT_TRUE(IsAt(kTown.scene_id));
  EXPECT_FALSE(Mining::inMiningFB());
  EXPECT_FALSE(Feature::IsOpenByDef("MiningFBView"));
}

TEST_F(MiningTest, VisitsAreLimitedPerDay) {
  // Leaving early uses up a visit, too, since the server counts it on entering. Veins are left
  // each time, so the exit asks first and needs the Ok.
  for (int visit = 0; visit < 3; ++visit) {
    g.Open("Mining");
    g.Press("btnDo");
    ASSERT_TRUE(IsAt(kMine)) << visit;
    g.Advance(1);
    g.Press("btnExit");
    g.Dialog().Ok();
    ASSERT_TRUE(IsAt(kTown.scene_id));
    g.Advance(1);
  }
  // The fourth try must bring a notice, and the role must still be in town two seconds later.
  g.Open("Mining");
  g.Press("btnDo");
  EXPECT_NE(g.Notices(), "");
  g.Advance(2);
  EXPECT_EQ(SceneApi::GetSceneId(), kTown.scene_id);
}

}  // namespace
