/*
 * Puts pieces on through the client and a simulated realm, then checks slots, suits, power and
 * pages. The fixture covers a role whose page is open, while the last test starts its own game
 * with the page's condition forced off.
 */
#include "game/bag/bag_data.h"
#include "game/tu_long_equip/tu_long_equip_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct TuLongEquipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "RecycleCtrl", "TuLongEquipCtrl"}};
  Player& player = g.UseRealm();
  EquipLine* line = EquipLine::OfView("Role#RoleInfoList#TuLongEquip");
  TuLongEquipTest() {
    for (int i = 0; i < 2; ++i) Give(player, {{"id", 433}, {"count", 1}});
    g.Advance(1);
  }
};

TEST_F(TuLongEquipTest, PiecesFindTheirSlotsAndMakeASuit) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // The piece 433 is worn twice and has to fill both 26 and 27 rather than replace itself.
  for (int item_id : {425, 427, 433, 433}) g.Wear(item_id);
  for (int slot : {22, 23, 26, 27}) EXPECT_TRUE(line->GetWorn(slot)) << slot;
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(line->GetConfig().suits[0].GetStage(), 1);
  EXPECT_EQ(line->GetConfig().suits[1].GetStage(), 0);
  g.Open("Role#RoleInfoList#TuLongEquip");
  EXPECT_EQ(g.Item("phPos1"), 425);
  EXPECT_EQ(g.Item("phPos3"), 433);
  EXPECT_TRUE(g.Visible("phPos12")) << "a ring wraith beside them";
  EXPECT_FALSE(g.Visible("phPos11")) << "hats wait for mergers of servers";

  // The better one takes the place of the lower of two.
  player.SetAttr(CREATURE_LEVEL, 120);
  Give(player, {{"id", 434}, {"count", 2}});
  g.Advance(0.5);
  g.Wear(434);
  // The first 434 has displaced one 433. The second must go to the slot that still holds the lower
  // piece, not to the one just filled.
  g.Wear(434);
  EXPECT_EQ(line->GetWorn(26)->item_id, 434);
  EXPECT_EQ(line->GetWorn(27)->item_id, 434);
}

TEST(TuLongEquip, PiecesAreWornBeforeTheirPageOpens) {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "RecycleCtrl", "RealAncientCtrl", "TuLongEquipCtrl"}};
  Player& player = g.UseRealm();
  GameCondMgr::Instance->SetForceValue("CondId303", false);
  Give(player, {{"id", 429}, {"count", 1}});
  g.Advance(1);
  EquipLine* line = EquipLine::OfView("Role#RoleInfoList#TuLongEquip");
  // The piece is in the bag, but the closed condition keeps its slot from showing a dot.
  EXPECT_FALSE(line->HasDot(24));
  line->Fly(BagData::Instance->GetItem(429));
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("Role#RoleInfoList#RealAncient"));
  // The piece is put on only after its flight, so the test waits longer here.
  g.Advance(2);
  EXPECT_TRUE(line->GetWorn(24));
}

}  // namespace
