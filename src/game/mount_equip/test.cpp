/*
 * Takes one piece through its whole life by way of the windows and the local server: made, raised
 * and split. Item numbers, the stock of material and the battle power are compared after the
 * steps.
 */
#include "game/mount_equip/mount_equip_cc.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/equip/tip_section.h"

using enum OBJ_ATTR::Key;

namespace {

TEST(MountEquip, IsMadeRaisedAndTakenApart) {
  Game g{{"BagCtrl", "EquipCtrl", "TipCtrl", "MountCtrl", "MountEquipCtrl"}};
  Player& player = g.UseRealm();
  g.Advance(2);
  constexpr int kMaterial = 8551;
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Mount#Saddle");
  // The place is empty, so the press opens the window that makes a piece.
  g.Press("phPos2");
  g.Press("btnDo");
  EXPECT_EQ(MountEquipCC::Instance->GetVo(2)->item_id, 8558);
  EXPECT_EQ(g.Count(kMaterial), 55);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press("btnDo");
  const ItemPtr saddle = MountEquipCC::Instance->GetVo(2);
  EXPECT_EQ(saddle->item_id, 8564);
  // Raising took 30 of the 55.
  EXPECT_EQ(g.Count(kMaterial), 25);
  const TipItem tip(saddle, EquipTip::FROM_NORMAL, {{"page", "Mount#Saddle"}, {"slot", 2}});
  const std::string suit = TipSection::Get(tip).GetText();
  EXPECT_NE(suit.find("1/6"), std::string::npos) << suit;

  Feature::OpenFlushByDef("MountSplit", 0, "param", {{"slot", 2}, {"item_id", 8564}});
  g.Advance(0.5);
  g.Press("btnDo");
  g.Advance(0.5);
  EXPECT_FALSE(Feature::IsOpenByDef("MountSplit"));
  EXPECT_FALSE(MountEquipCC::Instance->GetVo(2));
  // Splitting gave back 16.
  EXPECT_EQ(g.Count(kMaterial), 41);
  // Exactly the power from before, so no attribute of the piece stays behind.
  EXPECT_EQ(player.attrs[ACTOR_BATTLE_POWER], power);
}

}  // namespace
