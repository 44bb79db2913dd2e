/*
 * Tests forging from the client's windows down to the attributes kept by the local server. The
 * fixture puts on a weapon first, because the pages work on worn pieces. Where a test needs
 * certain levels without paying for them, it sends the client the message of a raised slot itself.
 */
#include "game/bag/bag_data.h"
#include "game/equip/api.h"
#include "game/kill_dragon/kill_dragon_cc.h"
#include "realm/forge.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

namespace {

// The seconds before and after wearing item 104 give both sides time to exchange their messages.
struct KillDragonTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "RecycleCtrl", "KillDragonCtrl", "DragonEquipCtrl"}};
  Player& player = g.UseRealm();
  ItemPtr Worn(int slot) { return EquipApi::GetEquipDataBySolt(slot); }
  KillDragonTest() {
    g.Advance(1);
    g.Wear(104);
    g.Advance(1);
  }
};

TEST_F(KillDragonTest, DrawingsForgeWornPieces) {
  EXPECT_EQ(g.Remind("KillDragonMix"), 1);
  g.Open("KillDragon#Mix");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(Worn(0)->killDragon, 1);
  EXPECT_EQ(ItemData::GetItemShowName(Worn(0)), "屠龙·玄铁战刀一阶");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  // The level belongs to the slot: another piece has it, too.
  Give(player, {{"id", 104}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(104);
  EXPECT_EQ(Worn(0)->killDragon, 1);
  EXPECT_EQ(KillDragonCC::Instance->GetMinLevelCount(1), 1);

  Give(player, {{"id", 101}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(101);  // of too low a grade
  EXPECT_EQ(Worn(0)->killDragon, 0);

  g.Press("phUp3");  // no helmet yet
  EXPECT_EQ(g.Text("labTop"), "需要穿戴二阶以上的头盔");
}

TEST_F(KillDragonTest, ASuitIsAsGoodAsItsPoorestPiece) {
  g.Wear(player.attrs[ACTOR_SEX] ? 110 : 109);
  // Slot 0 gets level 3 and slot 1 level 2. The suit therefore stands at 2, and only one piece has
  // reached 3.
  for (int slot : {0, 1}) g.Recv(ProtocolIDConst::Rune, 4, UChar(slot), UChar(3 - slot));
  const Suit suit = KillDragonCC::Instance->line->GetSuits()[0];
  EXPECT_EQ(suit.GetStage(), 2);
  EXPECT_EQ(suit.GetOfLevel(3)->CountReached(), 1);
}

TEST_F(KillDragonTest, APieceThatHasSlainDragonsCanBeReborn) {
  g.Open("KillDragon#Reborn");
  EXPECT_EQ(g.Text("labTop"), "该部位尚未屠龙，无法涅槃");
  EXPECT_FALSE(g.Visible("btnDo"));
  // The level is written at the server and then told to the client by hand, since setting it here
  // sends nothing.
  player.Get<SlotLevels::All>().of_line["KillDragon"][0] = 1;
  g.Recv(ProtocolIDConst::Rune, 4, UChar(0), UChar(1));
  g.Advance(0.5);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(Worn(0)->dragonReborn, 1);
  EXPECT_EQ(ItemData::GetItemShowName(Worn(0)), "涅槃·玄铁战刀一阶");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(g.Text("labLack"), "需要屠龙达到二阶");
  // Slaying is still at level 1 and the next rebirth needs 2, so this press must change nothing.
  g.Press("btnDo");
  EXPECT_EQ(Worn(0)->dragonReborn, 1);
}

TEST_F(KillDragonTest, SpareDrawingsBecomeTheMaterial) {
  const int64_t crystals = g.Count(547);
  g.Open("DragonRebornResolve");
  g.Press(g.Row("phGrid", 1));
  g.Press("btnDo");
  EXPECT_GT(g.Count(547), crystals);
}

}  // namespace
