/*
 * Plays the formations against the local server. A test sends a request through ZhenFaCC or by
 * pressing buttons, advances the time so that the answer arrives, and then compares the client's
 * levels, the bag and the player's attributes. The last test feeds raw messages to the client
 * instead. Items 6001 to 6006 are the first pieces for the six places of formation 1, and 6007 is
 * one for formation 2.
 */
#include "game/bag/bag_data.h"
#include "game/zhenfa/zhenfa_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct ZhenFaTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "RecycleCtrl", "ZhenFaCtrl"}};
  Player& player = g.UseRealm();
  ZhenFaCC& cc = *ZhenFaCC::Instance;
  // Gives the start of the game time to settle, so that the bag and the reminders are filled
  // before a test reads them.
  ZhenFaTest() { g.Advance(2); }
};

TEST_F(ZhenFaTest, APieceIsPutInAndRaised) {
  EXPECT_EQ(g.Remind("ZFZhuXianDress"), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("ZhenFa#Common#ZhuXian");
  g.Advance(0.5);
  EquipLine* line = EquipLine::OfView("ZhenFa#Common#ZhuXian");
  const ItemPtr piece = BagData::Instance->GetItem(6001);
  EXPECT_EQ(line->Better(piece), 1);
  line->Choose(1);
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("ZhenFaChoose"));
  Feature::CloseViewByDef("ZhenFaChoose");
  // The series tells which piece in the bag is meant, not the item id.
  line->Wear(1, piece->series);
  g.Advance(0.5);
  EXPECT_EQ(cc.GetLevel(1, 1), 1);
  EXPECT_EQ(g.Count(6001), 0);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  g.Open("ZhenFa#Mix#ZhuXian");
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labTarget"), "诛仙阵旗·一阶");  // another first piece is the first that can be paid
  g.Press(g.Row(g.Row("phAccordion", 1), 2));
  EXPECT_EQ(g.Text("labTarget"), "诛仙阵旗·二阶");
  // Compared as a difference, so the test holds for any number of stones in the sample bag: the
  // second stage costs six.
  const int stones = g.Count(6025);
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(cc.GetLevel(1, 1), 2);
  EXPECT_EQ(g.Count(6025), stones - 6);
  EXPECT_EQ(g.Text("labTarget"), "诛仙阵旗·三阶");
}

// The lowest piece gives the stage. The first active skill puts its circle under the role.
TEST_F(ZhenFaTest, TheWholeFormationHasAStage) {
  for (int pos = 1; pos <= 6; ++pos) cc.SendDress(1, pos, BagData::Instance->GetItem(6000 + pos)->series);
  // Stage 2 is made for all six places but stage 3 only for places 1 to 5, so place 6 holds the
  // formation at stage 2.
  for (int level = 2; level <= 3; ++level)
    for (int pos = 1; pos <= (level == 3 ? 5 : 6); ++pos) cc.SendCompound(1, pos, level);
  g.Advance(0.5);
  EXPECT_EQ(cc.GetSuitStage(1), 2);
  EXPECT_EQ(cc.GetAppear(), 0);
  // Two rows are shown: the reached stage, which has no skill, and the next one with a skill,
  // where five of six pieces are ready.
  const std::vector<SuitRow> rows = cc.GetSuit(1).GetShown();
  ASSERT_EQ(rows.size(), 2u);
  EXPECT_TRUE(rows[0].IsDone() && !rows[0].skill && rows[1].skill);
  EXPECT_EQ(rows[1].CountReached(), 5);

  // The sixth piece completes stage 3. Nothing here calls SendAppear, yet the circle is shown.
  cc.SendCompound(1, 6, 3);
  g.Advance(0.5);
  EXPECT_EQ(cc.GetAppear(), 1);
  EXPECT_EQ(player.attrs[ACTOR_ZHENFA_APPEARANCE], 1);
}

// A second first piece can only be melted, so a dialog asks before making it. Pieces for empty places can't be melted.
TEST_F(ZhenFaTest, ASpareFirstPieceGoesIntoTheBag) {
  EquipLine* line = EquipLine::OfView("ZhenFa#Common#ZhuXian");
  const ItemPtr piece = BagData::Instance->GetItem(6001);
  EXPECT_EQ(line->GetActs(piece, {}), std::vector{EquipLine::Act::Wear});
  cc.SendDress(1, 1, piece->series);
  g.Open("ZhenFa#Mix#ZhuXian");
  g.Press("btnDo");
  // Nothing is made until the dialog is confirmed.
  EXPECT_EQ(g.Count(6001), 0);
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_EQ(g.Count(6001), 1);
  // The new piece went into the bag and left the worn one at its level.
  EXPECT_EQ(cc.GetLevel(1, 1), 1);
  g.Open("ZhenFaResolve");
  g.Press(g.Row("phGrid", 1));
  g.Press("btnDo");
  EXPECT_EQ(g.Count(6001), 0);
}

TEST_F(ZhenFaTest, TheWindowOpensWhereSomethingCanBeDone) {
  // With all six places filled there is nothing left to put in, only to upgrade. That is why the
  // first reminder is 0, the second is 1, and the window opens at its second tab.
  for (int pos = 1; pos <= 6; ++pos) cc.SendDress(1, pos, BagData::Instance->GetItem(6000 + pos)->series);
  cc.SendDress(2, 1, BagData::Instance->GetItem(6007)->series);
  g.Advance(3);
  ASSERT_EQ(g.Remind("ZFZhuXianDress"), 0);
  ASSERT_EQ(g.Remind("ZFZhuXianMix"), 1);
  g.Open("ZhenFa");
  EXPECT_TRUE(Feature::IsOpenByDef("ZhenFa#Mix"));
  g.Open("ZhenFa#Common#ZhuXian");
  g.Press("btnSuit");
  EXPECT_EQ(g.Row("phList", 1)["labSkillName"].GetText(), "【诛仙阵】Lv.1") << "what the player works for";
}

// Places that the message leaves out are empty.
TEST_F(ZhenFaTest, AListReplacesTheFormationsThatItNames) {
  // The numbers after the message id are formation, place and level: place 3 of formation 2 gets
  // level 4.
  g.Recv(ProtocolIDConst::Zodiac, 12, UChar(2), UChar(3), UChar(4));
  g.Recv(ProtocolIDConst::Zodiac, 12, UChar(3), UChar(1), UChar(5));
  // A list with no displayed formation and one entry, formation 2 with zero levels. It empties
  // formation 2, while formation 3 isn't named and keeps its 5.
  g.Recv(ProtocolIDConst::Zodiac, 11, UChar(0), UChar(1), UChar(2), UChar(0));
  EXPECT_EQ(cc.GetLevel(2, 3), 0);
  EXPECT_EQ(cc.GetLevel(3, 1), 5);
}

}  // namespace
