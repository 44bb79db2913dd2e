#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/holy_equip/holy_equip_cc.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct HolyEquipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "BrowseCtrl", "HolyEquipCtrl"}};
  Player& player = g.UseRealm();
  HolyEquipTest() { g.Advance(2); }
};

TEST_F(HolyEquipTest, AWholeSetCounts) {
  EXPECT_EQ(g.Remind("HolyEquipDragon"), 1);
  g.Open("Role#HoleEquip#Dragon");
  g.Advance(0.5);
  EquipLine* line = EquipLine::OfView("Role#HoleEquip#Dragon");
  for (int pos = 1; pos <= HolyEquipCC::MaxCount; ++pos) {
    ASSERT_FALSE(line->GetFitting(pos).empty());
    EXPECT_EQ(HolyEquipCC::Instance->GetSuitLv(), 0);
    line->Wear(pos, line->GetFitting(pos).front()->series);
    g.Advance(0.5);
  }
  EXPECT_EQ(g.Item("phPos8"), 6958);
  EXPECT_EQ(HolyEquipCC::Instance->GetSuitLv(), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  HolyEquipCC::Instance->SendOff(HolyEquipCC::Dragon, 8);
  g.Advance(0.5);
  EXPECT_EQ(HolyEquipCC::Instance->GetSuitLv(), 0);
  EXPECT_LT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_TRUE(BagData::Instance->GetItem(6958));
}

}  // namespace
