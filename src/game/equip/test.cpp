#include "game/bag/bag_data.h"
#include "game/equip/equip_ctrl.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct EquipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl"}};
  Player& player = g.UseRealm();
  EquipData& equip = *EquipData::Instance;
  EquipTest() { g.Advance(1); }
  void Wear(int item_id) {
    const ItemPtr item = BagData::Instance->GetItem(item_id);
    ASSERT_TRUE(item) << item_id;
    equip.line->Do(EquipLine::Act::Wear, item, {});
    g.Advance(0.5);
  }
};

TEST_F(EquipTest, WhatIsWornMakesTheRoleStronger) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EXPECT_EQ(g.Remind("RoleEquipBetter"), 1);
  Wear(104);
  EXPECT_EQ(equip.GetEquipDataBySolt(EquipData::itWeaponPos)->item_id, 104);
  EXPECT_FALSE(BagData::Instance->GetHasItemInBag(104));
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  equip.line->Do(EquipLine::Act::Off, equip.GetEquipDataBySolt(0), 0);
  g.Advance(0.5);
  EXPECT_FALSE(equip.GetEquipDataBySolt(0));
  EXPECT_EQ(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_TRUE(BagData::Instance->GetHasItemInBag(104));
}

// A pair takes the place of the weaker one, and an empty hand comes first.
TEST_F(EquipTest, RingsFindTheirHand) {
  Wear(118);  // better than 117
  const int first = equip.GetEquipDataBySolt(6) ? 6 : 7;
  const ItemPtr weak = BagData::Instance->GetItem(117);
  ASSERT_TRUE(equip.GetIsBetterEquip(weak));
  EXPECT_EQ(equip.GetIsBetterEquip(weak)->slot, 13 - first);
  Wear(117);
  Give(player, {{"id", 117}, {"count", 1}});
  g.Advance(0.5);
  EXPECT_FALSE(equip.GetIsBetterEquip(BagData::Instance->GetItem(117)));
  Give(player, {{"id", 118}, {"count", 1}});
  g.Advance(0.5);
  EXPECT_EQ(equip.GetIsBetterEquip(BagData::Instance->GetItem(118))->slot, 13 - first);
}

TEST_F(EquipTest, WhatWasHandedDownRises) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const int64_t stones = BagData::Instance->GetItemNumInBagById(4501);
  EXPECT_EQ(g.Remind("ChuanShiCanUp"), 1);
  g.Open("ChuanShi");
  g.Press("btnDo");
  g.Press("btnDo");
  EXPECT_EQ(ChuanShi::Instance->GetLevel(1), 2);
  EXPECT_EQ(BagData::Instance->GetItemNumInBagById(4501), stones - 4);  // both take the same
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press(g.Row("phList", 3));
  g.Press("btnDo");
  EXPECT_EQ(ChuanShi::Instance->GetLevel(3), 1);
}

TEST_F(EquipTest, AYoungRoleDressesItself) {
  player.SetAttr(CREATURE_LEVEL, 79);
  g.Advance(0.2);
  EquipCtrl::Instance->AutoReplaceEquip();
  g.Advance(0.5);
  for (int slot : {0, 2, 3, 4, 5, 6, 7, 8, 9}) EXPECT_TRUE(equip.GetEquipDataBySolt(slot)) << slot;
  EXPECT_EQ(equip.GetBestEquipList().size(), 0u);
}

}  // namespace
