/*
 * Dresses a role in all five blessed pieces through the page, with client and local server
 * together. It then drives the EquipLine directly to swap one piece for an equal one and to take
 * it off, checking red dots, reminder, bag and battle power on the way.
 */
#include "game/bag/bag_data.h"
#include "game/pray_equip/pray_equip_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// The pieces have consecutive ids, so slot 5 holds 9415.
constexpr int kFirst = 9411;

// Another piece can replace a worn one, but is never offered.
TEST(PrayEquip, FivePiecesMakeTheSuit) {
  Game g{{"BagCtrl", "EquipCtrl", "ActiveCtrl", "PrayEquipCtrl"}};
  Player& player = g.UseRealm();
  g.Advance(2);
  EXPECT_EQ(g.Remind("PrayEquipDress"), 1);
  g.Open("Active#PrayEquip");
  for (int slot = 1; slot <= PrayEquipCC::EquipCount; ++slot) {
    EXPECT_TRUE(g.RedDot({"phPos", slot}));
    g.Press({"phPos", slot});
    g.Press(g.Row("phGrid", 1));
    EXPECT_EQ(g.Item({"phPos", slot}), kFirst + slot - 1);
  }
  EXPECT_EQ(PrayEquipCC::Instance->GetSuit().GetStage(), 1);
  g.Advance(1);
  EXPECT_EQ(g.Remind("PrayEquipDress"), 0);

  Give(player, {{"id", kFirst}, {"count", 1}});
  g.Advance(0.5);
  const ItemPtr second = BagData::Instance->GetItem(kFirst);
  EquipLine* line = EquipLine::Of(second);
  EXPECT_FALSE(line->Better(second) || g.RedDot("phPos1"));
  line->Do(EquipLine::Act::Wear, second, {});
  g.Advance(0.5);
  EXPECT_EQ(g.Notices(), "");
  // Both pieces have the same id, so the pointers tell them apart: the bag must now hold another
  // object than the one just put on.
  EXPECT_NE(BagData::Instance->GetItem(kFirst), second);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  line->Do(EquipLine::Act::Off, line->GetWorn(1), 1);
  g.Advance(0.5);
  EXPECT_EQ(g.Item("phPos1"), 0);
  EXPECT_TRUE(g.RedDot("phPos1"));
  // The piece replaced before and the one taken off now. Battle power falls because the piece and
  // the bonus of the set are both gone.
  EXPECT_EQ(g.Count(kFirst), 2);
  EXPECT_LT(player.attrs[ACTOR_BATTLE_POWER], power);
}

}  // namespace
