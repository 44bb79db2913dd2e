/*
 * Checks infusion from its page down to the local server: how levels are written and coloured, how
 * a slot rises at a press, and when its level stops counting. The fixture loads the features and
 * starts the realm, which answers the messages. The last test writes the answers by hand.
 */
#include "game/bag/bag_data.h"
#include "game/zhuling/zhuling_cc.h"
#include "realm/forge.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

namespace {

struct ZhuLingTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "EquipmentCtrl", "QianghuaCtrl", "StoneCtrl", "ZhuLingCtrl"}};
  Player& player = g.UseRealm();
  ZhuLingCC& cc = *ZhuLingCC::Instance;
  ZhuLingTest() { g.Advance(1); }
};

TEST_F(ZhuLingTest, WritesLevelsInStages) {
  // 60 is 5 × 12, the last star of the fifth stage; 61 begins a sixth, which has no name, so the
  // bare level shows.
  for (auto [level, text] : {std::pair{0, "+0凡"}, {12, "+12凡"}, {13, "+1灵"}, {60, "+12神"}, {61, "+61"}})
    EXPECT_EQ(ZhuLingCC::FormatLv(level), text);
  EXPECT_EQ(ZhuLingCC::GetLvColor(12), ZhuLingCC::GetLvColor(0));
  EXPECT_NE(ZhuLingCC::GetLvColor(13), ZhuLingCC::GetLvColor(12));
}

TEST_F(ZhuLingTest, ASlotWithAGoodPieceRises) {
  g.Open("Equipment#ZhuLing");
  EXPECT_FALSE(g.Visible("btnDo"));
  EXPECT_EQ(g.Text("labTop"), "需要穿戴二阶以上的武器");
  g.Wear(104);
  EXPECT_TRUE(g.RedDot("btnDo"));
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  for (int level = 1; level <= 3; ++level) g.Press("btnDo");
  EXPECT_EQ(g.Text("labLevel"), "+3凡");
  EXPECT_EQ(g.Row("phSkill", 1)["labLv"].GetText(), "已激活");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power + 30);
  const int64_t stones = g.Count(4651);
  for (int level = 4; level <= 5; ++level) g.Press("btnDo");
  EXPECT_EQ(g.Count(4651), stones - 1 - 2);  // the fifth costs more

  // The level stays in the slot, but doesn't count for a poor piece.
  EquipLine* line = EquipLine::Of(BagData::Instance->GetItem(112));
  line->Do(EquipLine::Act::Off, line->GetWorn(0), 0);
  g.Advance(0.5);
  EXPECT_EQ(cc.GetVo(0), 5);
  Give(player, {{"id", 101}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(101);
  // `power` was taken with item 104 worn and the slot still at level 0, so the five levels add
  // nothing to item 101.
  EXPECT_LT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_FALSE(g.Visible("btnDo"));
}

TEST_F(ZhuLingTest, IgnoresAnAnswerAboutThePlayerViewedBefore) {
  cc.BrowsePlayer(7, 0);
  cc.BrowsePlayer(8, 0);
  // The body is the role, the count of levels, then one level for slot 0. Role 8 was asked for
  // last, so the answer about 7 is dropped.
  g.Recv(ProtocolIDConst::Equip, 55, UInt(7), UChar(1), UShort(9));
  EXPECT_EQ(cc.GetVo(0, true), 0);
  g.Recv(ProtocolIDConst::Equip, 55, UInt(8), UChar(1), UShort(4));
  EXPECT_EQ(cc.GetVo(0, true), 4);
}

}  // namespace
