/*
 * Drives the glutton's feature through its real views: the tests press buttons and rows, let time
 * pass, and then check TaoTieCC, the bag, notices and messages sent. Give and Pay change what the
 * player owns, while the fixture's setters feed server messages straight to the client, to put it
 * in a state that play would take long to reach.
 */
#include "game/bag/bag_data.h"
#include "game/tao_tie/tao_tie_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kSystem = ProtocolIDConst::GodFurnace, kPotion = 270, kNoFood = 284;

struct TaoTieTest : testing::Test {
  Game g{{"BagCtrl", "TaoTieCtrl", "GodFurnaceCtrl"}};
  Player& player = g.UseRealm();
  TaoTieCC& cc = *TaoTieCC::Instance;
  TaoTieTest() { g.Advance(1); }
  void SetLevel(int level, int power) { g.Recv(kSystem, 14, UInt(level), UInt(power)); }
  // The leading 4 is the number of values that follow. Only the first kind differs between tests.
  void SetEats(int first) { g.Recv(kSystem, 16, UChar(4), UChar(first), UChar(10), UChar(10), UChar(10)); }
};

TEST_F(TaoTieTest, FoodBecomesPowerAndPowerALevel) {
  Give(player, {{"id", kPotion}, {"count", 20}});
  g.Open("TaoTieEat");
  const int64_t potions = g.Count(kPotion);
  g.Press(g.Row("phFood", 1));
  // The bag changes between choosing and eating; the choice must survive that, or btnDo would eat
  // nothing.
  Give(player, {{"id", kNoFood}, {"count", 1}});  // loot of a fight
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetExp(), 30);
  EXPECT_EQ(cc.GetEatTime(1), 9);
  EXPECT_EQ(g.Count(kPotion), potions - 5);
  EXPECT_FALSE(g.Enabled("btnDo")) << "what was chosen is gone";
  Feature::CloseViewByDef("TaoTieEat");
  g.Open("GodFurnace#TaoTie");
  const double strength = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(), 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], strength);
  // The first level used up the power, so a second press must leave the level alone.
  g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(), 1);
  EXPECT_EQ(g.Notices(), "饕餮之力不足，无法升级");
}

TEST_F(TaoTieTest, FeedingNeedsAMealLeftAndUnrefinedItems) {
  Pay(player, {{"id", kPotion}, {"count", g.Count(kPotion)}});
  Give(player, {{"id", kPotion}, {"count", 5}});
  Give(player, {{"id", 268}, {"count", 10}});
  SetEats(1);
  g.Open("TaoTieEat");
  g.Press(g.Row("phFood", 1));
  // Row 1 already claims the single meal left, though nothing has been eaten yet.
  g.Press(g.Row("phFood", 2));
  EXPECT_EQ(g.Notices(), "吞噬次数不足，无法选择");
  for (const ItemPtr& item : BagData::Instance->GetItemDataList())
    if (item->item_id == kPotion) item->fuseLv = 1;
  EXPECT_EQ(TaoTieCC::CountFood({{"id", kPotion}}), 0);
}

TEST_F(TaoTieTest, ResetsCostDiamondsOnceNoMealIsLeft) {
  g.Open("TaoTieEat");
  EXPECT_FALSE(g.Enabled("btnReset"));
  SetEats(0);
  g.Advance(0.5);
  g.Press("btnReset");
  // The meals come back while the dialog is open, so its OK must not send a paid reset.
  SetEats(10);  // a new day
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(g.SentCount(TaoTieCmd::kReset), 0);
  SetEats(0);
  g.Advance(0.5);
  g.Press("btnReset");
  player.SetAttr(ACTOR_DIAMOND, 50);
  player.SetAttr(ACTOR_BIND_DIAMOND, 49);
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(g.SentCount(TaoTieCmd::kReset), 0);
  EXPECT_TRUE(g.HasDialog()) << "it leads to recharging";
}

// Active skills come first in the list, but keep their numbers.
TEST_F(TaoTieTest, SkillsAreActivatedByTheirOwnNumbers) {
  SetLevel(12, 0);
  // Three flags follow, 1, 0, 1: skills 1 and 3 are active. The list becomes 1, 3, 2, 4, so row 3
  // is skill 2, and the message must carry 2.
  g.Recv(kSystem, 15, UChar(3), UChar(1), UChar(0), UChar(1));
  EXPECT_EQ(cc.GetData(), (std::vector{1, 3, 2, 4}));
  g.Open("GodFurnace#TaoTie");
  g.Advance(0.5);
  g.Press(g.Row("phSkills", 3));
  g.Click("btnDo");
  EXPECT_EQ(g.Sent(kSystem, 13), Body(Char(2)));
  SetLevel(4, 0);
  EXPECT_FALSE(cc.CanActiveSkill(2));
}

TEST_F(TaoTieTest, ValuesMissingInAListStayUnchanged) {
  g.Recv(kSystem, 15, UChar(2), UChar(0), UChar(1));
  g.Recv(kSystem, 15, UChar(1), UChar(1));
  EXPECT_TRUE(cc.GetSkillIsActive(1) && cc.GetSkillIsActive(2));
  SetEats(10);
  g.Recv(kSystem, 16, UChar(1), UChar(3));
  EXPECT_EQ(cc.GetEatTime(1), 3);
  EXPECT_EQ(cc.GetEatTime(4), 10);
}

}  // namespace
