/*
 * Plays the feature through its windows with the local realm answering: the tests press buttons,
 * then check the client's state and the player's battle power. One climbs through a whole layer,
 * the other wears a piece, gives it a star and replaces it.
 */
#include "game/bag/bag_data.h"
#include "game/tian_mo/tian_mo_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kPearl = 12461, kBetterPearl = 12467;

struct TianMoTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "XinMoCtrl", "TianMoCtrl"}};
  Player& player = g.UseRealm();
  TianMoCC& cc = *TianMoCC::Instance;
  TianMoTest() { g.Advance(4); }
};

// All orbs rise in turns. When all are full, the next layer opens, and keeps their attributes.
TEST_F(TianMoTest, FullOrbsOpenTheNextLayer) {
  EXPECT_EQ(g.Remind("TianMoUp"), 1);
  g.Open("XinMo#TianMo");
  double power = player.attrs[ACTOR_BATTLE_POWER];
  for (int step = 1; step <= TianMoCC::SlotCount * TianMoCC::kTop; ++step) {
    g.Press("btnDo");
    // This holds for the last step too, although it empties the orbs: an empty orb of layer 2
    // counts as a full one of layer 1.
    EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power) << step;
    power = player.attrs[ACTOR_BATTLE_POWER];
  }
  EXPECT_EQ(std::tuple(cc.GetLayer(), cc.GetLevel(1)), std::tuple(2, 0));
  EXPECT_EQ(TianMoCC::GetLvAttr(2, 0, 1)[1]["value"], TianMoCC::GetLvAttr(1, 10, 1)[1]["value"]);
}

TEST_F(TianMoTest, PiecesGetStarsAndWaitForTheirLayer) {
  g.Open("XinMo#TianMo");
  const ItemPtr pearl = BagData::Instance->GetItem(kPearl), better = BagData::Instance->GetItem(kBetterPearl);
  EquipLine* line = EquipLine::Of(pearl);
  EXPECT_FALSE(line->Better(better));  // of the second layer
  line->Fly(pearl);
  g.Advance(2);
  EXPECT_EQ(g.Item("phPos1"), kPearl);
  EXPECT_TRUE(g.RedDot("phPos1"));  // for its first star
  g.Open("TianMoUp");
  g.Press("btnDo");
  EXPECT_EQ(cc.GetEquipVo(1)->fuseLv, 1);
  Feature::CloseViewByDef("TianMoUp");
  // After this message `Better` gives 1 for the piece that it turned down above.
  g.Recv(ProtocolIDConst::GodWeapon, 22, UChar(2), UChar(0));
  EXPECT_EQ(line->Better(better), 1);
  line->Wear(1, better->series);
  g.Advance(0.5);
  // Stars belong to the piece and not to its slot, so the replaced pearl is back in the bag with
  // the star it got while worn.
  EXPECT_EQ(BagData::Instance->GetItem(kPearl)->fuseLv, 1);  // it keeps its star
}

}  // namespace
