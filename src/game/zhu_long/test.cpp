/*
 * Checks dragon casting against the local server and with raw messages. The tests cover the limit
 * that a piece's grade sets, the mapping between items and places in both directions, and the way
 * a full list replaces earlier levels. Requests go through the window, and the results are read
 * from ZhuLongCC, the worn piece and the player's power.
 */
#include "game/bag/bag_data.h"
#include "game/zhu_long/zhu_long_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct ZhuLongTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "DestinyCtrl", "EquipmentCtrl", "ZhuLongCtrl"}};
  Player& player = g.UseRealm();
  ZhuLongCC& cc = *ZhuLongCC::Instance;
  ZhuLongTest() {
    Give(player, {{"type", 2}, {"count", 100000}});
    g.Advance(1);
  }
};

TEST_F(ZhuLongTest, ASealIsCastAsFarAsItsGradeGoes) {
  g.Open("Equipment#ZhuLong#Seal");
  const ItemPtr seal = BagData::Instance->GetItem(201);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLv(ZhuLongCC::Seal, 1), 0);  // it lies in the bag
  g.Wear(201);
  g.Advance(1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // Three of the four presses succeed. The fourth level needs a piece of the second grade, so the
  // last press only brings the notice checked below.
  for (int level = 1; level <= 4; ++level) g.Press("btnDo");
  EXPECT_EQ(cc.GetLv(ZhuLongCC::Seal, 1), 3);
  EXPECT_EQ(g.Notices(), "该部位的装备需要达到二阶");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  // The level must also be in the worn piece itself, where cells and tips read it.
  EXPECT_EQ(ZhuLongCC::GetWorn({ZhuLongCC::Seal, 1})->zhuLongLv, 3);
}

TEST_F(ZhuLongTest, PiecesOfGodsCountOnFromTheNormalOnes) {
  // Place 8 is the second place of the second group: six normal places, then 2.
  const auto at = ZhuLongCC::GetSlotByItem(*ItemData::GetItemConfig(3790 + 18));  // of the second beast
  ASSERT_TRUE(at);
  EXPECT_EQ(at->type, ZhuLongCC::Tiger);
  EXPECT_EQ(at->place, 8);
  EXPECT_EQ(at->GetGroup(), 2);
  EXPECT_FALSE(ZhuLongCC::GetSlotByItem(*ItemData::GetItemConfig(104)));
  EXPECT_FALSE(ZhuLongCC::GetLvCfg(ZhuLongCC::Tiger, 8, 10));
}

// Otherwise a level would count for the piece in another slot.
TEST_F(ZhuLongTest, EachPlaceHasItsOwnPieces) {
  // Goes from each place to its example piece and back again, which fails if two places share a
  // piece.
  for (int type = 1; type <= ZhuLongCC::kTypes; ++type)
    for (int place = 1; place <= int(DragonCasting::GetCfg(type)["allPos"].Count()); ++place) {
      const auto at = ZhuLongCC::GetSlotByItem(
          *ItemData::GetItemConfig(int(ZhuLongCC::GetExample({type, place})->item_id)));
      ASSERT_TRUE(at);
      EXPECT_TRUE(at->type == type && at->place == place) << type << " " << place;
    }
}

TEST_F(ZhuLongTest, AFullListReplacesAllLevels) {
  // Part 3, place 7, level 5.
  g.Recv(ProtocolIDConst::Rune, 7, UChar(3), UChar(7), UChar(5));
  EXPECT_EQ(cc.GetLv(3, 7), 5);
  EXPECT_EQ(cc.GetLv(3, 1), 0);
  // One line follows, for part 3, with a single level of 2. Place 7 isn't reached by that list, so
  // its earlier 5 must become 0.
  g.Recv(ProtocolIDConst::Rune, 8, UChar(1), UChar(3), UChar(1), UChar(2));
  EXPECT_EQ(cc.GetLv(3, 1), 2);
  EXPECT_EQ(cc.GetLv(3, 7), 0);
}

}  // namespace
