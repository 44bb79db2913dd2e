/*
 * Runs the client's gloves against the local realm, through the page, the tip and direct requests.
 * Items 325, 326 and 5583 belong to places 1, 2 and 3, and the bag holds some gloves from the
 * start. Several tests watch the gap between a request and its answer, when a second glove could
 * be used up by mistake.
 */
#include "game/bag/bag_data.h"
#include "game/glove_equip/glove_equip_cc.h"
#include "game/tip/api.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct GloveEquipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "ActiveCtrl", "GloveEquipCtrl", "TipCtrl"}};
  Player& player = g.UseRealm();
  EquipLine* line = EquipLine::OfView("Active#GloveEquip");
  GloveEquipTest() { g.Advance(2); }
};

// Three gloves are there at first: wearing takes one, the second stage another, and the last can't
// pay for the third stage.
TEST_F(GloveEquipTest, OthersOfItsNameRaiseIt) {
  g.Open("Active#GloveEquip");
  g.Press("phUp1");
  g.Press("btnDo");
  EXPECT_EQ(g.Count(325), 2);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(g.Text("labEquip"), "无尽之手·二阶");
  EXPECT_EQ(g.Count(325), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  g.Press("btnDo");
  EXPECT_EQ(g.Count(325), 1) << "the third stage takes two";
}

// The same request raises it.
TEST_F(GloveEquipTest, APressWhileItIsPutOnTakesNoSecondOne) {
  g.Open("Active#GloveEquip");
  g.Press("phUp1");
  const int64_t had = g.Count(325);
  // Holds the answer back, so that the button is clicked while the glove is still being put on.
  // Just one glove may be gone afterwards.
  g.is_slow = true;
  line->Wear(1, BagData::Instance->GetItem(325)->series);
  g.Click("btnDo");
  g.is_slow = false;
  g.Advance(1);
  EXPECT_EQ(g.Count(325), had - 1);
}

// It flies to its place first.
TEST_F(GloveEquipTest, ANewOneIsPutOnHoweverOftenThePlayerTaps) {
  TipApi::OpenItem(BagData::Instance->GetItem(325), EquipTip::FROM_BAG);
  g.Advance(1);
  const Node wear = g.N("btnDo");
  g.Click(wear);
  // The taps are spread over 1.5 seconds, to fall into the flight as well as after it.
  for (int i = 0; i < 5; ++i) g.Advance(0.3), g.Tap(wear);
  g.Advance(2);
  EXPECT_TRUE(line->GetWorn(1));
}

TEST_F(GloveEquipTest, ANewOneIsOfferedForAnEmptyPlaceOnly) {
  const ItemPtr glove = BagData::Instance->GetItem(326);
  // Better names the place the glove would go to, here the empty place 2. Once that is filled,
  // another 326 is no longer offered.
  EXPECT_EQ(line->Better(glove), 2);
  line->Fly(glove);
  g.Advance(2);
  ASSERT_TRUE(line->GetWorn(2));
  EXPECT_FALSE(line->Better(BagData::Instance->GetItem(326)));
}

TEST_F(GloveEquipTest, ThreeCountByTheLowest) {
  Give(player, Value::List({{{"id", 326}, {"count", 2}}, {{"id", 5583}, {"count", 2}}}));
  // Leaves places 1, 2 and 3 at stages 1, 2 and 1, so the suit counts as 1. Raising 1 and 3 once
  // more brings all three to 2. The other suit has no gloves and stays at 0.
  for (int place : {1, 2, 2, 3}) GloveEquipCC::Instance->SendRaise(place), g.Advance(0.5);
  EXPECT_EQ(line->GetConfig().suits[0].GetStage(), 1);
  GloveEquipCC::Instance->SendRaise(1), GloveEquipCC::Instance->SendRaise(3), g.Advance(0.5);
  EXPECT_EQ(line->GetConfig().suits[0].GetStage(), 2);
  EXPECT_EQ(line->GetConfig().suits[1].GetStage(), 0);
}

}  // namespace
