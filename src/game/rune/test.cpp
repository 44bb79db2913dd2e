/*
 * Plays the rune feature in a game with a local server and checks what is worn, held in the bag,
 * reminded of and noticed. The fixture keeps the player and the rune controller at hand. Some
 * tests act as a player would and let the server answer, while others call Wears, which hands the
 * client a message of worn runes directly. Wearing, flights and reminders take game time, so the
 * tests advance the clock before they check them.
 */
#include "game/bag/bag_data.h"
#include "game/rune/rune_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct RuneTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "SkillCtrl", "PetCtrl", "RuneCtrl"}};
  Player& player = g.UseRealm();
  RuneCC& cc = *RuneCC::Instance;
  void Wears(std::vector<int> stages) {
    Body all{UChar(int(stages.size()))};
    // Ids go up by 1 per slot and by 8 per stage: stage 2 in the second slot is 1180 + 1 + 16 =
    // 1197. Stage 0 sends id 0, an empty slot.
    for (size_t i = 0; i < stages.size(); ++i) all.Add(Int(stages[i] ? 1180 + int(i) + 8 * stages[i] : 0));
    g.Recv(ProtocolIDConst::Rune, 13, all);
  }
  RuneTest() { g.Advance(2); }
};

TEST_F(RuneTest, ARuneIsWornAndRaised) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Pet#Rune");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "该位置尚未镶嵌符文");
  g.Advance(5);
  EXPECT_EQ(g.Remind("RuneEquipUp"), 0) << "a rune in the bag is no upgrade";
  g.Wear(1188);
  g.Advance(1.5);  // it flies there
  EXPECT_EQ(cc.GetVo(1)->item_id, 1188);
  EXPECT_EQ(g.Count(1188), 0);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  g.Press("phPos1");
  const int dust = g.Count(1179);
  // Three raises lead from stage 1 to stage 4, so the id grows by 3 * 8, to 1212.
  for (int stage = 2; stage <= 4; ++stage) g.Press("btnDo");
  EXPECT_EQ(g.Item("phPos1"), 1188 + 3 * 8);
  EXPECT_EQ(g.Count(1179), dust - 75 - 150 - 300);
  player.SetAttr(ACTOR_CIRCLE, 0);
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "等级或转生不足，无法提升该符文");
  // The count is the same as before the refused press: a refusal must cost nothing.
  EXPECT_EQ(g.Count(1179), dust - 75 - 150 - 300);
}

TEST_F(RuneTest, AWorseRuneStaysInTheBag) {
  Wears({4});
  Give(player, {{"id", 1188}, {"count", 1}});
  g.Advance(0.5);
  cc.line->Do(EquipLine::Act::Wear, BagData::Instance->GetItem(1188), {});
  g.Advance(0.5);
  EXPECT_EQ(cc.GetVo(1)->item_id, 1188 + 3 * 8);
  EXPECT_TRUE(Feature::IsOpenByDef("Pet#Rune"));
}

TEST_F(RuneTest, MixingNeedsMoreRebirthsThanRaising) {
  player.SetAttr(ACTOR_CIRCLE, 0);
  g.Wear(1188);
  g.Advance(1.5);
  g.Open("RuneMix");
  g.Press("phUp1");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "转生等级不足，无法合成");
  EXPECT_EQ(cc.GetVo(1)->item_id, 1188);
  player.SetAttr(ACTOR_CIRCLE, 1);
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetVo(1)->item_id, 1188 + 8);
}

TEST_F(RuneTest, ARedDotComesWithTheLevel) {
  player.SetAttr(CREATURE_LEVEL, 49);
  // The bag must hold no first-stage rune, or the reminder could come from a bare slot instead of
  // the raise. Time advances after each removal so that the next search sees the changed bag.
  for (int slot = 1; slot <= RuneCC::MaxCount; ++slot)
    while (const ItemPtr rune = BagData::Instance->GetItem(1187 + slot))
      TakeOut(player, rune->series), g.Advance(0.1);
  Wears({1});
  g.Advance(3);
  EXPECT_EQ(g.Remind("RuneEquipUp"), 0);
  player.SetAttr(CREATURE_LEVEL, 50);
  g.Advance(3);
  EXPECT_EQ(g.Remind("RuneEquipUp"), 1);
}

TEST_F(RuneTest, EachSetCountsTheRunesThatHaveReachedItsStage) {
  Wears({9, 9, 9, 9, 9, 9, 9});
  // Seven runes make no set, whatever their stage; with all eight, the lowest one, here 3, sets
  // the level.
  EXPECT_EQ(cc.GetSuitLv(), 0);
  EXPECT_EQ(cc.GetReachCount(9), 7);
  Wears({9, 9, 9, 9, 9, 9, 9, 3});
  EXPECT_EQ(cc.GetSuitLv(), 3);
  EXPECT_EQ(cc.GetReachCount(4), 7);
  // A message replaces all that was worn: slot 2 is sent as empty, and slot 4 is not in the
  // message at all.
  Wears({9, 0, 9});
  EXPECT_FALSE(cc.GetVo(2) || cc.GetVo(4));
}

TEST_F(RuneTest, MeltsOnlyRunesThatNoSlotCanUse) {
  Give(player,
       Value::List({{{"id", 1196}, {"count", 1}}, {{"id", 1197}, {"count", 1}}}));  // of the first two slots
  g.Advance(3);
  EXPECT_TRUE(cc.line->GetSpare().empty());
  // Slot 1 now has stage 2, so 1196 brings nothing more, while 1197 still beats the stage 1 in
  // slot 2.
  Wears({2, 1});
  ASSERT_EQ(cc.line->GetSpare().size(), 1u);
  g.Advance(3);
  EXPECT_EQ(g.Remind("RuneResolve"), 1);
  const int dust = g.Count(1179);
  g.Open("RuneResolve");
  g.Press(g.Row("phGrid", 1));
  g.Press("btnDo");
  EXPECT_EQ(g.Count(1196), 0);
  EXPECT_EQ(g.Count(1197), 1);
  EXPECT_EQ(g.Count(1179), dust + 60);
}

// Even if the page closes on the way.
TEST_F(RuneTest, ABetterRuneFliesIntoItsSlot) {
  Wears({1});
  Give(player, {{"id", 1196}, {"count", 1}});
  g.Advance(0.5);
  cc.line->Fly(BagData::Instance->GetItem(1196));
  g.Advance(0.5);
  Feature::CloseViewByDef("Pet");
  g.Advance(2);
  EXPECT_EQ(cc.GetVo(1)->item_id, 1196);
}

}  // namespace
