/*
 * Plays the treasure window against the local server. The first test clicks through the upgrade
 * and compares level, battle power and diamonds. The second wears real pieces, then feeds messages
 * straight to the client to try sets that the bag doesn't hold.
 */
#include "game/bag/bag_data.h"
#include "game/fa_bao/fa_bao_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct FaBaoTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "FaBaoCtrl"}};
  Player& player = g.UseRealm();
  FaBaoCC& cc = *FaBaoCC::Instance;
  FaBaoTest() {
    g.Advance(2);
    g.Open("FaBao#FaBao1");
    g.Advance(0.5);
  }
};

TEST_F(FaBaoTest, MaterialsOrDiamondsRaiseATreasure) {
  EXPECT_EQ(g.Remind("FaBao1"), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(cc.GetLevel(1), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  const Value material = FaBaoCC::GetCfgByType(1)["nItemId"];
  // Uses up the material that is left, so that only diamonds can pay for the second level.
  Pay(player, {{"id", material}, {"count", g.Count(int(material.Int()))}});
  player.SetAttr(ACTOR_DIAMOND, 1000);
  g.Advance(0.5);
  g.Click("checkDiamond");
  g.Advance(0.3);
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(cc.GetLevel(1), 2);
  EXPECT_LT(RoleData::Instance->GetDiamond(), 1000);
}

// Pieces go into their places, and a whole set counts by its weakest one.
TEST_F(FaBaoTest, ASetIsAsGoodAsItsWeakestPiece) {
  EquipLine* line = EquipLine::OfView("FaBao#FaBao1");
  const auto& bag = BagData::Instance->GetItemDataList();
  // Loops over a copy, as wearing a piece may change the bag's list.
  for (const ItemPtr& item : std::vector(bag))
    if (EquipLine::Of(item) == line) {
      line->Do(EquipLine::Act::Wear, item, {});
      g.Advance(2);  // it flies there
    }
  EXPECT_EQ(cc.GetSuitStage(1), 1);
  EXPECT_EQ(cc.GetSuit(1).GetShown().size(), 2u);
  auto put = [&](int pos, int item_id) { g.Recv(FaBaoCmd::kWorn, 1, pos, item_id); };
  g.Press("imgSkill");
  EXPECT_NE(g.Notices().find(L("FaBao.NoSkill", {5})), std::string::npos);
  EXPECT_FALSE(Feature::IsOpenByDef("FaBaoSuit"));
  // Gives items 6103 to 6118, in steps of 3.
  for (int pos = 1; pos <= 6; ++pos) put(pos, 6100 + 3 * pos);  // of stage 7
  EXPECT_EQ(cc.GetSuitStage(1), 7);
  // One below the 6112 that was there, and this single piece pulls the whole set down to stage 5.
  put(4, 6111);
  EXPECT_EQ(cc.GetSuitStage(1), 5);
  g.Press("imgSkill");
  EXPECT_TRUE(Feature::IsOpenByDef("FaBaoSuit"));
  // Item 0 empties the place.
  put(4, 0);
  EXPECT_EQ(cc.GetSuitStage(1), 0);
}

}  // namespace
