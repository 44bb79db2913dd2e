/*
 * Presses the buttons of the furnace pages against a local realm and compares the client's levels,
 * points and red dots. Where a state would take long to reach, a message of the server is fed in
 * by hand. That changes the client alone, while the realm keeps its own numbers.
 */
#include "game/god_furnace/api.h"
#include "game/god_furnace/god_furnace_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct GodFurnaceTest : testing::Test {
  Game g{{"BagCtrl", "GodFurnaceCtrl"}};
  Player& player = g.UseRealm();
  GodFurnaceCC& cc = *GodFurnaceCC::Instance;
  GodFurnaceTest() { g.Advance(1); }
};

TEST_F(GodFurnaceTest, GoldRaisesTheFirstSlotAndPointsTheOthers) {
  g.Open("GodFurnace#Hallow");
  const double power = player.attrs[ACTOR_BATTLE_POWER], gold = player.attrs[ACTOR_BIND_GOLD];
  for (int star = 1; star <= 3; ++star) g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotData(GodFurnaceCC::Hallow), 3);
  EXPECT_LT(player.attrs[ACTOR_BIND_GOLD], gold);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  g.Open("GodFurnace#Sword");
  const int64_t points = cc.GetMyCount(tagAwardType::qatGFSwordValue);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotData(GodFurnaceCC::Sword), 1);
  EXPECT_LT(cc.GetMyCount(tagAwardType::qatGFSwordValue), points);
  // The message counts from 0, so 1 is the sword. The client now believes it has no points, and
  // the press below must end in a notice with the level still at 1.
  g.Recv(ProtocolIDConst::GodFurnace, 8, UChar(1), UInt(0));
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetSlotData(GodFurnaceCC::Sword), 1);
  EXPECT_NE(g.Notices(), "");
}

// Only the dot: the slot itself can be raised at any time.
TEST_F(GodFurnaceTest, ARedDotWaitsForTheSlotBefore) {
  g.Advance(3);
  EXPECT_EQ(g.Remind("GFHallowUp"), 1);
  EXPECT_EQ(g.Remind("GFSwordUp"), 0);
  // Nine stars on the first slot release the dot of the second. The third still waits, since the
  // second has no star.
  g.Recv(ProtocolIDConst::GodFurnace, 2, Char(0), Short(9));
  g.Advance(3);
  EXPECT_EQ(g.Remind("GFSwordUp"), 1);
  EXPECT_EQ(g.Remind("GFBookUp"), 0);
}

TEST_F(GodFurnaceTest, TenStarsAreAStageAndTheLastOneIsTheEnd) {
  // Level 10 still belongs to stage 1, and 11 opens stage 2. Level 0 counts as stage 1 here too.
  for (auto [level, stage] : {std::pair{0, 1}, {10, 1}, {11, 2}}) {
    g.Recv(ProtocolIDConst::GodFurnace, 2, Char(0), Short(level));
    EXPECT_EQ(GodFurnace::GetStageBySlot(GodFurnaceCC::Hallow), stage) << level;
  }
  // The list has one row a star, so its length is the highest level. Beyond it there is no next
  // row, and the page shows its final panel.
  const int top = int(GodFurnaceCC::GetCfg(1)["job"][1]["lvcfg"].Count());
  g.Recv(ProtocolIDConst::GodFurnace, 2, Char(0), Short(top));
  g.Open("GodFurnace#Hallow");
  EXPECT_TRUE(g.Visible("panelMax"));
  EXPECT_FALSE(g.Visible("panelOpt"));
}

}  // namespace
