/*
 * Runs the client's book code against the realm in one game, and checks both the client's list and
 * the player's bag. A request is answered only as game time passes, so each one is followed by
 * g.Advance before its result is read. The tests count on the bag that the realm starts with,
 * which holds four books 4821 and a better 4827.
 */
#include "game/bag/bag_data.h"
#include "game/esoterica/esoterica_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct EsotericaTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "SkillCtrl", "EsotericaCtrl"}};
  Player& player = g.UseRealm();
  EsotericaCC& cc = *EsotericaCC::Instance;
  EsotericaTest() { g.Advance(2); }
  void Open(const char* view) {
    g.Open(view);
    g.Advance(0.5);
  }
  // Gives 0 for an empty place, so tests can compare ids without a null check.
  int64_t Worn(int pos) { return cc.GetVo(pos) ? cc.GetVo(pos)->item_id : 0; }
};

TEST_F(EsotericaTest, ABookIsChosenForItsPlace) {
  Open("Skill#Esoterica#DouJi");
  EXPECT_EQ(g.Text("btnDo"), "装 备");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  g.Advance(0.5);
  EquipLine* line = EquipLine::OfView("EsotericaChoose");
  EXPECT_EQ(line->GetFitting(1).front()->item_id, 4827);
  // The front of the fitting books is the better 4827 and the back is 4821. Wearing the lower one
  // leaves a better book in the bag for the red dot below.
  line->Wear(1, line->GetFitting(1).back()->series);
  g.Advance(0.5);
  EXPECT_EQ(Worn(1), 4821);
  EXPECT_EQ(g.Count(4821), 3);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_TRUE(g.RedDot("btnDo"));  // the bag has a better one
  cc.SendOff(1);
  g.Advance(0.5);
  EXPECT_EQ(Worn(1), 0);
  EXPECT_EQ(g.Count(4821), 4);
}

TEST_F(EsotericaTest, ABookStaysInItsPlaceWhileTheBagIsFull) {
  EquipLine* line = EquipLine::OfView("EsotericaChoose");
  line->Wear(1, line->GetFitting(1).back()->series);
  g.Advance(0.5);
  // Shrinks the bag to exactly what it holds, so there is no room for the book that is taken off.
  player.Get<Bag>().cells = int(player.Get<Bag>().items.size());
  cc.SendOff(1);
  g.Advance(0.5);
  EXPECT_EQ(Worn(1), 4821);
}

// The worn book counts as material, and its place gets the better book.
TEST_F(EsotericaTest, BooksOfAGradeBecomeABetterOne) {
  g.Day(8);
  // Leaves three of the four books. With one worn, two remain in the bag, just enough for a recipe
  // of three.
  Pay(player, {{"id", 4821}, {"count", 1}});
  cc.SendDress(BagData::Instance->GetItem(4821)->series);
  g.Advance(1);
  ASSERT_EQ(g.Count(4821), 2);
  EXPECT_EQ(g.Remind("EsotericaMix"), 1);
  Open("Skill#Esoterica#EsotericaMix");
  g.Press("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(Worn(1), 4827);
  EXPECT_EQ(g.Count(4821), 0);
  // All material is used up, so the reminder has to go out as well.
  EXPECT_EQ(g.Remind("EsotericaMix"), 0);
}

TEST_F(EsotericaTest, RecipesStayWhereThePlayerHasScrolledThemWhileLootComes) {
  g.Day(8);
  Open("Skill#Esoterica#EsotericaMix");
  auto* menu = g.N("phAccordion").As<XScrollView>();
  menu->jumpToBottom();
  const Point at = menu->getInnerPosition();
  // The list must be longer than its window. Otherwise it could not scroll, and an equal position
  // would prove nothing.
  ASSERT_LT(menu->getContentSize().height, menu->getInnerSize().height);
  Give(player, {{"id", 276}, {"count", 1}});
  g.Advance(0.5);
  EXPECT_EQ(menu->getInnerPosition(), at);
}

TEST_F(EsotericaTest, RecipesComeWithTheDaysOfTheServer) {
  UpgradeLine* mixes = UpgradeLine::OfView("EsotericaMix");
  g.Day(2);
  EXPECT_TRUE(mixes->GetNext(2).empty());
  // The second level opens on day 3, with one recipe for each of the six places.
  g.Day(3);
  EXPECT_EQ(mixes->GetNext(2).size(), 6u);
}

}  // namespace
