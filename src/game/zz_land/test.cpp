/*
 * Plays the mainland in a whole game with its realm: which layers the field shows at a vein level,
 * and what entering and killing cost. The fixture waits for the town before each test.
 */
#include "boot/modules.h"
#include "game/scene/api.h"
#include "game/supreme/api.h"
#include "realm/bag.h"
#include "realm/fights.h"
#include "tests/game.h"
#include "ui/boss/boss_field.h"

namespace {

struct Mainland : testing::Test {
  Game g{AllModules().game};
  Player* player = &g.UseRealm();
  Mainland() {
    IsAt(kTown.scene_id);
    g.Advance(1);
  }
  bool IsAt(int scene_id) {
    return g.Until([&] { return SceneApi::GetSceneId() == scene_id; });
  }
  // Strikes the first creature of that name for ten times its hp and leaves the loop at once.
  // Without a match the test fails and prints the name.
  void Kill(const std::string& name) {
    for (Creature& who : player->Get<World>().creatures)
      if (who.name == name) return Strike(*player, who, who.hp * 10), g.Pass(1);
    FAIL() << name;
  }
};

TEST_F(Mainland, OpensItsLayersWithTheVein) {
  BossField& field = *BossField::OfView("Supreme#ZZLand");
  using Layers = BossField::Layers;
  struct Case {
    int vein;
    Layers shown;
    int first;
  };
  for (const Case& of : {Case{0, {1, 2}, 1}, {10, {1, 2, 3}, 2}, {25, {2, 3, 4}, 3}, {1000, {}, 1}}) {
    g.Stub(SupremeApi::GetVeinLevel, of.vein);
    EXPECT_EQ(field.GetShown(), of.shown) << of.vein;
    EXPECT_EQ(field.GetFirst().first, of.first) << of.vein;
  }
  // The stub of the last case still holds, so the window opens at vein level 1000.
  g.Open("Supreme#ZZLand");
  g.Press("btnEnter");
  EXPECT_EQ(g.Notices(), L("Boss.Tip105")) << "nothing is shown, and nothing chosen";
}

// Without the item the role can fight on, but gets no loot.
TEST_F(Mainland, TakesAnItemForEachBoss) {
  g.Open("Supreme#ZZLand");
  g.Press("btnEnter");
  ASSERT_TRUE(IsAt(3361));
  g.Pass(32);
  const int64_t items = g.Count(14661);
  ASSERT_GT(items, 0);
  Kill("东荒苍狼");
  EXPECT_EQ(g.Count(14661), items - 1);
  EXPECT_EQ(g.Notices(), "");
  // Pays away the items that the first kill left, so that the next kill finds none.
  EXPECT_TRUE(Pay(*player, {{"type", 0}, {"id", 14661}, {"count", items - 1}}));
  Kill("东荒古藤");
  EXPECT_NE(g.Notices().find("首领只留下普通掉落"), std::string::npos);
}

}  // namespace
