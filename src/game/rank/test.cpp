#include "boot/modules.h"
#include "game/pet/types.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

TEST(RankTest, WhoGrowsGainsPlaces) {
  Game g({"RankCtrl"});
  Player& player = g.UseRealm();
  g.Open("Rank#Level");
  g.Advance(1);
  const int before = std::stoi(g.Text("labMy"));
  EXPECT_GT(before, 1);
  player.SetAttr(CREATURE_LEVEL, 150);
  g.Open("Rank#ZS");
  g.Advance(11);
  g.Open("Rank#Level");
  g.Advance(1);
  EXPECT_EQ(g.Text("labMy"), "1");
  EXPECT_EQ(g.Row("phList", 1)["labName"].GetText(), player.name);
  player.Get<PetState>().level = 90;
  player.Get<Worn>().strengths.Set(3, 90);
  for (const char* page : {"Rank#Pet", "Rank#QiangHua"}) {
    g.Open(page);
    g.Advance(1);
    EXPECT_EQ(g.Text("labMy"), "1") << page;
  }
}

TEST(RankTest, SaysWhatTheFirstOfPrestigeGain) {
  Game g(AllModules().game);
  g.UseRealm();
  g.Open("Rank#ShenWei");
  EXPECT_TRUE(g.Text("richDesc").ends_with("前三名攻击 +10% / 8% / 6%")) << g.Text("richDesc");
}

}  // namespace
