/*
 * Plays fusing, devouring and star raising through the client's panels against a local realm, then
 * checks bag counts, the worn piece, battle power and red dots. The fixture wears item 104 in slot
 * 0, and the tests fill the bag themselves. Time has to be advanced after changes made directly at
 * the realm, so that the client hears of them. The last test calls the Devour functions on a
 * hand-made item instead.
 */
#include "game/bag/bag_data.h"
#include "game/equip/api.h"
#include "game/fuse/devour.h"
#include "game/fuse/fuse_cc.h"
#include "realm/forge.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

namespace {

struct FuseTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "EquipmentCtrl", "QianghuaCtrl", "StoneCtrl", "FuseCtrl"}};
  Player& player = g.UseRealm();
  void EmptyBag() {
    // Copied because ChangeCount to 0 can change the bag's own list during the loop.
    const auto items = player.Get<Bag>().items;
    for (const ItemPtr& item : items) ChangeCount(player, item, 0);
    g.Advance(0.5);
  }
  void GiveSome(int id, int count) {
    // Separate gifts of one; the devouring test presses a row of the grid for each of them.
    for (int i = 0; i < count; ++i) Give(player, {{"id", id}, {"count", 1}});
    g.Advance(1);  // red dots take their time
  }
  ItemPtr Worn(int slot = 0) { return EquipApi::GetEquipDataBySolt(slot); }
  FuseTest() {
    g.Advance(1);
    g.Wear(104);
  }
};

TEST_F(FuseTest, CopiesMakeAPieceStronger) {
  GiveSome(104, 2);
  EXPECT_EQ(g.Remind("EquipFuse"), 1);
  g.Open("Equipment#Fuse#Base");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(Worn()->fuseLv, 1);
  EXPECT_EQ(g.Count(104), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  // A raised copy is used last, and only if the player agrees.
  EmptyBag();
  // With the bag emptied, this copy is the only one to use. The first press leaves the level at 1
  // until the dialog is confirmed. The piece then reaches 2 by the usual single step, not by
  // taking over the copy's level.
  const ItemPtr raised = MakeItem(player, 104);
  raised->fuseLv = 2;
  PutIn(player, raised);
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(Worn()->fuseLv, 1);
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(Worn()->fuseLv, 2);
}

TEST_F(FuseTest, OtherEquipmentFeedsItUntilItHasAStar) {
  EmptyBag();
  GiveSome(101, 4);
  GiveSome(112, 1);
  g.Open("Equipment#Fuse#Enchantment");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EXPECT_FALSE(g.Enabled("btnUp"));
  // Each 101 is worth 5, so four of them fill the bar to 20 of 20. The star then costs all 20 and
  // leaves durability 0.
  for (int row = 1; row <= 4; ++row) g.Press(g.Row("phGrid", row));
  EXPECT_EQ(g.Text("barNum"), "20/20");
  g.Press("btnDo");
  EXPECT_EQ(g.Count(101), 0);
  EXPECT_EQ(Worn()->durability, 20);
  g.Press("btnUp");
  EXPECT_EQ(Worn()->lucky_value, 1);
  EXPECT_EQ(Worn()->durability, 0);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

// A raised piece isn't replaced by a plain one that is slightly better.
TEST_F(FuseTest, BetterPiecesAreThoseWithMoreFusingAndEnchanting) {
  EmptyBag();
  GiveSome(104, 1);
  EXPECT_EQ(g.Remind("RoleEquipBetter"), 0);
  const ItemPtr fused = MakeItem(player, 104);
  fused->fuseLv = 1;
  PutIn(player, fused);
  g.Advance(1);
  EXPECT_EQ(g.Remind("RoleEquipBetter"), 1);
  // Sent straight to the client, this gives the worn piece of slot 0 five stars, which outweigh
  // the single fuse level of the copy in the bag.
  g.Recv(FuseCmd::kStar, 0, 5, 0);
  g.Advance(1);
  EXPECT_EQ(g.Remind("RoleEquipBetter"), 0);
}

TEST_F(FuseTest, ADevouredPiecePassesItsValueOn) {
  ItemDataWrapper item;
  item.item_id = 101;
  item.durability = 30;
  // A plain 101 is worth 5, and the 30 it has gathered is added.
  EXPECT_EQ(Devour::GetValue(item), 35);
  item.fuseLv = 1;
  item.lucky_value = 2;
  // With stars the base value comes from the row of that star, and the gathered 30 is still added
  // on top.
  EXPECT_EQ(Devour::GetValue(item), Devour::CfgOf(101)["allStar"][2]["nValue"][2].Int() + 30);
  item.item_id = 276;
  EXPECT_EQ(Devour::GetValue(item), 0);
  item.item_id = 104;
  item.lucky_value = FuseCC::GetEnchantmentMaxLv();
  // A need of 0 at the highest star is what makes the realm refuse further food and stars.
  EXPECT_EQ(Devour::GetNeed(item), 0);
}

}  // namespace
