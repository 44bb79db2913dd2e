/*
 * Checks combining, raising and the set bonus of wing methods with client and local server running
 * together. The fixture wears pieces through the client's line, and the tests press the button of
 * the upgrade page or read the ports of other features. Results are compared on both sides where
 * both compute them.
 */
#include "game/bag/bag_data.h"
#include "game/method/api.h"
#include "game/method/method_cc.h"
#include "game/role/api.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct MethodTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "WingCtrl", "MethodCtrl"}};
  Player& player = g.UseRealm();
  EquipLine* line = EquipLine::OfView("Wing#Method#Wing");
  MethodTest() { g.Advance(2); }

  // Goes the player's way: the item must reach the client's bag before the line can ask to wear
  // it, hence the wait between.
  void Wear(int item_id) {
    Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(0.5);
    const ItemPtr item = BagData::Instance->GetItem(item_id);
    line->Do(EquipLine::Act::Wear, item, {});
    g.Advance(0.5);
  }
};

TEST_F(MethodTest, ThreeAlikeBecomeABetterOne) {
  Wear(7952);
  // The worn piece is the first of the three, so only two are paid from the bag.
  Give(player, {{"id", 7952}, {"count", 2}});
  g.Open("Wing#Method#Compound");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // Counted beforehand, so the check doesn't depend on what the bag held at the start.
  const int had = int(g.Count(7952));
  g.Press("btnDo");
  EXPECT_EQ(line->GetWorn(2)->item_id, 7958);
  EXPECT_EQ(g.Count(7952), had - 2);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

TEST_F(MethodTest, MethodsOfTheLastGradeAreRaisedAndNotReplaced) {
  Wear(7969);
  EXPECT_EQ(Method::GetMyLevelByPos(ItemKinds::itMethod, 1), 1);
  g.Open("Wing#Method#Compound");
  auto score = [](const Value& attrs) { return CommonDataManagerApi::GetAttrSetScore(attrs, 1); };
  auto worn = [&] { return line->GetWorn(1); };
  // The preview is kept from before the press and must equal the attributes the worn piece really
  // has afterwards.
  const auto promised = score(MethodCC::GetNextAttrs(worn()));
  EXPECT_GT(promised, score(line->GetConfig().attrs(worn())));
  g.Press("btnDo");
  EXPECT_EQ(Method::GetMyLevelByPos(ItemKinds::itMethod, 1), 2);
  EXPECT_EQ(promised, score(line->GetConfig().attrs(worn())));
  // A second piece is refused with a notice, stays in the bag and leaves the level at 2.
  Wear(7969);
  EXPECT_EQ(g.Notices(), L("Method.Tip8"));
  EXPECT_EQ(g.Count(7969), 1);
  EXPECT_EQ(Method::GetMyLevelByPos(ItemKinds::itMethod, 1), 2);
}

TEST_F(MethodTest, AWholeSetMakesWingsStronger) {
  player.SetAttr(ACTOR_SWING_LEVEL, 50);
  for (int place = 1; place <= 6; ++place) {
    // Tested before each piece is worn, so up to five of them give no bonus.
    EXPECT_EQ(Method::GetWingAddRate(), 0);
    // Place 1 takes 297, places 2 to 6 take 7958 to 7962.
    Wear(place == 1 ? 297 : 7956 + place);
  }
  // Client and server work out the rate separately and must agree.
  EXPECT_DOUBLE_EQ(Method::GetWingAddRate(), 0.04);
  EXPECT_DOUBLE_EQ(GetMethodRate(player, Method::Wing), 0.04);
}

}  // namespace
