/*
 * Plays the stone feature through client and local server together: equipment is worn, stones are
 * put in, mixed, swapped and taken out, and the results are read from the bag, the client's state
 * and the pages. Requests sent directly are followed by g.Advance, so that their effect has
 * arrived before it is checked.
 */
#include "game/ancient/api.h"
#include "game/ancient_rock/ancient_rock_cc.h"
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct AncientRockTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "TipCtrl", "AncientRockCtrl"}};
  Player& player = g.UseRealm();
  AncientRockCC& cc = *AncientRockCC::Instance;
  EquipLine& line = *EquipLine::OfView("AncientRock#Rock");
  // The first wait lets the gift reach the client's bag, where its series is looked up; the second
  // lets the server answer the request.
  void WearWeapon(int item_id) {
    Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(0.5);
    Ancient::SendDressReq(0, BagData::Instance->GetItem(item_id)->series);
    g.Advance(1);
  }
};

TEST_F(AncientRockTest, HolesOpenWithTheGradeOfThePiece) {
  Ancient::SendOffReq(8);  // the girdle of a new role
  g.Advance(1);
  EXPECT_FALSE(AncientRockCC::IsRockOpen());
  EXPECT_FALSE(line.HasBetter());
  WearWeapon(184);
  EXPECT_TRUE(AncientRockCC::IsRockOpen());
  EXPECT_TRUE(line.HasBetter());
  // Taken with the weapon already on, so that a later rise comes from the stone.
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("AncientRock#Rock");
  g.Press("phPos1");
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(g.Item("phPos1"), 499);
  EXPECT_EQ(g.Count(499), 3) << "only one of the stack";
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press("phPos3");
  EXPECT_EQ(g.Notices(), "神装达到3阶后开启该孔位");
}

TEST_F(AncientRockTest, ThreeStonesMakeABetterOneThatReplacesTheFirst) {
  WearWeapon(184);
  const ItemPtr stone = BagData::Instance->GetItem(499);
  line.Do(EquipLine::Act::Wear, stone, {});
  g.Advance(0.5);
  // One stone is already in the hole, and the three left over pay for one 500.
  cc.SendMix(stone->series);
  g.Advance(0.5);
  EXPECT_EQ(g.Count(499), 0);
  ASSERT_EQ(g.Count(500), 1);
  line.Do(EquipLine::Act::Wear, BagData::Instance->GetItem(500), {});
  g.Advance(0.5);
  EXPECT_EQ(cc.GetStone({1, 1})->item_id, 500);
  EXPECT_EQ(g.Count(499), 1);
  // The last argument is the slot: piece 1, place 1 gives 1.
  line.Do(EquipLine::Act::Off, cc.GetStone({1, 1}), 1);
  g.Advance(0.5);
  EXPECT_FALSE(cc.GetStone({1, 1}));
  EXPECT_EQ(g.Count(500), 1);
}

// In a worse piece the empty hole would close.
TEST_F(AncientRockTest, AStoneIsChangedOnlyInAnOpenHole) {
  constexpr RockHole kHole{1, 2};
  // Looks the stone up anew on each call, as the answer changes with the piece worn.
  const auto may_change = [&] {
    return std::ranges::count(line.GetActs(cc.GetStone(kHole), kHole.GetSlot()), EquipLine::Act::Change) > 0;
  };
  WearWeapon(184);
  line.Do(EquipLine::Act::Wear, BagData::Instance->GetItem(1811), {});
  Give(player, {{"id", 1812}, {"count", 1}});
  g.Advance(0.5);
  EXPECT_TRUE(may_change());
  WearWeapon(183);
  EXPECT_FALSE(may_change());
  WearWeapon(184);
  const int before = g.Count(1811);
  // Changing takes the old stone out first and leaves the choice of the next to a grid, whose
  // first row is pressed below.
  line.Do(EquipLine::Act::Change, cc.GetStone(kHole), kHole.GetSlot());
  g.Advance(1);
  EXPECT_FALSE(cc.GetStone(kHole));
  EXPECT_EQ(g.Count(1811), before + 1);
  g.Press(g.Row("phGrid", 1));
  g.Advance(0.5);
  EXPECT_EQ(cc.GetStone(kHole)->item_id, 1812);

  // With a full bag it stays in the hole, and no other one is sent there.
  for (int free = BagData::Instance->GetEmptyNum(); free > 0; --free)
    Give(player, {{"id", 104}, {"count", 1}});
  g.Advance(0.5);
  line.Do(EquipLine::Act::Change, cc.GetStone(kHole), kHole.GetSlot());
  g.Advance(1);
  EXPECT_TRUE(cc.GetStone(kHole));
  EXPECT_FALSE(Feature::IsOpenByDef("AncientRockChoose"));
}

}  // namespace
