/*
 * Plays holy equipment through its windows and messages against the local realm, and checks both
 * the client's state and the player's attributes. The first test follows one piece from the bag
 * through wearing, raising and deifying, each step building on the one before. The others cover
 * suit stages, the separation of demons and angels, a second piece for a filled slot, and the text
 * of skills.
 */
#include "game/ancient_holy/ancient_holy_cc.h"
#include "game/ancient_holy/api.h"
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// Numbers for GetCC, which count from 1; HolyLine::GetAll() is indexed from 0.
constexpr int kDemon = 4, kAngel = 5;

struct AncientHolyTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "AncientHolyCtrl"}};
  // Must stay below the member it is taken from, since members are built in the order of
  // declaration.
  Player& player = g.UseRealm();
  AncientHolyBaseCC* Line(int number) { return AncientHolyCtrl::Instance->GetCC(number); }
  AncientHolyTest() { g.Advance(2); }
};

TEST_F(AncientHolyTest, PiecesAreWornRaisedAndDeified) {
  EXPECT_EQ(g.Remind("AncientHolyDress"), 1);
  g.Open("AncientHoly#WarGod");
  EXPECT_FALSE(g.Enabled("btnUp"));
  g.Press("phPos2");
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(g.Item("phPos2"), 1352);
  EXPECT_EQ(g.Count(1352), 0);
  double power = player.attrs[ACTOR_BATTLE_POWER];

  // Taken before raising, so the checks below measure the price alone: 8 stones for stage 2, then
  // 2 spirits for level 1.
  const int64_t stones = g.Count(1363), spirits = g.Count(1364);
  g.Press("btnUp");
  g.Press("btnDo");
  EXPECT_EQ(*Line(1)->GetVo(2)->stage, 2);
  EXPECT_EQ(g.Count(1363), stones - 8);
  // The exchange yields the old power for this comparison and keeps the new one as the base for
  // the check after deifying.
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], std::exchange(power, player.attrs[ACTOR_BATTLE_POWER]));
  EXPECT_EQ(g.Text("labTarget"), "3阶战神链");
  Feature::CloseViewByDef("AncientHolyUp");

  g.Press("btnGod");
  g.Press("btnDo");
  EXPECT_EQ(Line(1)->GetVo(2)->fuseLv, 1);
  EXPECT_EQ(g.Count(1364), spirits - 2);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

// Of all twelve slots for the suit, of six for each skill.
TEST_F(AncientHolyTest, ASetHasTheStageOfItsLowestPiece) {
  // Slot 3 is one stage lower and slot 12 is left out. The attack half therefore has 4, while the
  // empty slot holds the defence half and the full suit at 0.
  for (int slot = 1; slot <= 11; ++slot)
    g.Recv(ProtocolIDConst::AncientHoly, 1, UChar(slot), UChar(slot == 3 ? 4 : 5), UChar(0));
  EXPECT_EQ(AncientHoly::GetSuitLv(), 0);
  EXPECT_EQ(Line(1)->GetSuit(HolyLine::Attack).GetStage(), 4);
  EXPECT_EQ(Line(1)->GetSuit(HolyLine::Defence).GetStage(), 0);
  // With the last slot filled, the lowest of 5, 4 and 2 is 2.
  g.Recv(ProtocolIDConst::AncientHoly, 1, UChar(12), UChar(2), UChar(0));
  EXPECT_EQ(AncientHoly::GetSuitLv(), 2);
}

// Their items are of one type, and each line has messages of its own.
TEST_F(AncientHolyTest, DemonsAndAngelsKeepApart) {
  const ItemPtr angel = BagData::Instance->GetItem(2251);
  EquipLine* line = EquipLine::Of(angel);
  EXPECT_EQ(line, EquipLine::OfView("AncientHoly#Angel"));
  line->Do(EquipLine::Act::Wear, angel, {});
  g.Advance(0.5);
  EXPECT_TRUE(Line(kAngel)->GetVo(1));
  EXPECT_FALSE(Line(kDemon)->GetVo(1));
  // The angel in slot 1 must not count as the demon line's piece, so that line still has something
  // to offer for its own slot 1.
  EXPECT_TRUE(EquipLine::OfView("AncientHoly#Demon")->HasBetter(1));
}

// Otherwise it would replace a raised piece.
TEST_F(AncientHolyTest, ASecondPieceStaysInTheBag) {
  Give(player, {{"id", 1351}, {"count", 1}});
  g.Advance(0.5);
  // The first call uses up one piece; the second is refused and leaves the other.
  for (int i = 0; i < 2; ++i) g.Wear(1351);
  EXPECT_EQ(g.Count(1351), 1);
  EXPECT_EQ(g.Notices(), L("Equip.Filled"));
}

TEST_F(AncientHolyTest, SkillsReadTheirNumbersFromBuffs) {
  const HolyLine& ao_bing = HolyLine::GetAll()[2];
  EXPECT_EQ(ao_bing.GetSkillInfo(HolyLine::Attack, 1).desc,
            "攻击时有12%几率使目标速度降低25%，持续3秒，冷却30秒");
  // There is no row for stage 11, and the info then converts to false.
  EXPECT_FALSE(ao_bing.GetSkillInfo(HolyLine::Attack, 11));
}

}  // namespace
