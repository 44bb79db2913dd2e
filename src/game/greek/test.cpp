/*
 * Runs the book of characters through its windows against the local server, and in places with
 * messages written by hand. The fixture starts the modules, takes a player of the local server and
 * lets time pass; its Put makes a totem worn. After a request or a change, tests advance the clock
 * before they look at the client. Expected numbers rest on the game's config and on the characters
 * a player of the local server starts with.
 */
#include "core/config_manager.h"
#include "game/bag/api.h"
#include "game/bag/bag_data.h"
#include "game/greek/greek_cc.h"
#include "game/totem/types.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/equip/tip_section.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kZodiac = ProtocolIDConst::Zodiac;

struct GreekTest : testing::Test {
  // Must stay the first member: the others are initialized after it, in this order, and refer to
  // what it sets up.
  Game g{{"BagCtrl", "EquipCtrl", "TipCtrl", "TotemCtrl", "GreekCtrl"}};
  Player& player = g.UseRealm();
  GreekCC& cc = *GreekCC::Instance;
  BagData& bag = *BagData::Instance;
  GreekTest() { g.Advance(1); }

  void Put(int pos, int grade) {
    // Place 3 at grade 2 gives 12752 + 16 + 3 = 12771.
    const int totem = 12752 + 8 * grade + pos;
    // The server checks its own state and the client draws from the message, so both must be told
    // of the totem.
    player.Get<TotemState>().worn.Set(pos, totem);
    g.Recv(kZodiac, 17, Char(pos), UShort(totem));
    g.Advance(1);
  }
};

TEST_F(GreekTest, WritesAWordOnATotemAsFarAsItsGradeAllows) {
  // Clears the worn totems on the server and tells the client that place 1 is empty.
  player.Get<TotemState>().worn = {0};
  g.Recv(kZodiac, 17, Char(1), UShort(0));
  g.Advance(1);
  EXPECT_EQ(g.Remind("GreekInfoRemind"), 0) << "there is nothing to write on";
  g.Open("Greek#Info#Totem");
  EXPECT_TRUE(g.Visible("labNone"));
  Put(3, 2);
  EXPECT_EQ(g.Remind("GreekInfoRemind"), 1);
  // Grade 2 opens the third slot but not the fourth, whose message then names grade 3.
  EXPECT_EQ(std::tuple(GreekCC::GetIsLock(3, 3), GreekCC::GetIsLock(3, 4)), std::tuple(false, true));
  g.Press("phPos4");
  EXPECT_EQ(g.Notices(), L("Greek.Tip3", {3}));

  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // An empty open place leads to the choosing window, whose rows are read next.
  g.Press("phPos1");
  const int first = g.Item(g.Row("phGrid", 1));
  EXPECT_EQ(ItemData::GetItemConfig(first)->stype, 2) << "the best comes first";
  const int64_t had = g.Count(first);
  g.Press(g.Row("phGrid", 1));
  EXPECT_EQ(std::tuple(cc.GetChars(3)[1], g.Count(first)), std::tuple(first, had - 1));
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_FALSE(g.Text("phWords").empty());

  // The place is filled now, so the same click opens the tip of the character instead.
  g.Press("phPos1");
  g.Press("btnDo");  // of its tip
  EXPECT_EQ(std::tuple(cc.GetChars(3)[1], g.Count(first)), std::tuple(0, had));

  for (int slot : {1, 3}) {
    cc.SendTakeOn(3, slot, bag.GetItem(first)->series);
    // Waits for the answer before the next request, which looks the stack up again.
    g.Advance(0.5);
  }
  EXPECT_EQ(g.Count(first), had - 2);
  // Without an empty place in the bag, taking off works only because the rest of the stack is
  // still there to take them.
  g.Stub(BagApi::GetEmptyNum, 0);  // the characters fit on their stack
  g.Press("btnOff");
  EXPECT_EQ(std::tuple(cc.GetChars(3)[1], g.Count(first)), std::tuple(0, had));
}

TEST_F(GreekTest, TheTipOfATotemShowsWhereCharactersCanStillBeWritten) {
  Put(3, 2);
  const ItemPtr totem = ItemData::ToItem(12752 + 8 * 2 + 3);
  const auto count = [&](const std::string& picture) {
    const std::string text = TipSection::Get(TipItem(totem, EquipTip::FROM_BAG_EQUIP)).GetText();
    // A text split at a picture has one piece more than the picture occurs.
    return Split(text, picture).size() - 1;
  };
  const std::string open = ResPath::GetCommon1("ty_btn_jia"), shut = ResPath::GetCommon1("ty_djk_suo");
  // Of six slots, grade 2 opens three. A character in the first then leaves two open, and the
  // locked ones stay three.
  EXPECT_EQ(std::pair(count(open), count(shut)), std::pair(size_t(3), size_t(3)));
  cc.SendTakeOn(3, 1, bag.GetItem(6651)->series);
  g.Advance(0.5);
  EXPECT_EQ(std::pair(count(open), count(shut)), std::pair(size_t(2), size_t(3)));
}

TEST_F(GreekTest, AWordNeedsEachOfItsCharacters) {
  auto reached = [](const GreekCC::Chars& chars) {
    std::vector<int> list;
    for (const SuitRow& row : GreekCC::GetSuitByCharList(chars)) list.push_back(row.CountReached());
    return list;
  };
  EXPECT_EQ(reached({6651, 6651, 6652}), (std::vector{2})) << "twice the same is one";
  // The 0 of an empty slot counts for nothing. Four characters belong to one word, and 6655 to
  // another, which makes the second entry.
  EXPECT_EQ(reached({6651, 6655, 0, 6652, 6653, 6654}), (std::vector{4, 1}));
}

TEST_F(GreekTest, MixesThreeOfOneStack) {
  g.Open("Greek#Mix");
  EXPECT_FALSE(g.Enabled("btnDo"));
  int row = 1;
  while (g.Item(g.Row("phBag", row)) != 6655) ++row;
  // The stack holds exactly three, so the same row can be pressed three times and is gone
  // afterwards.
  for (int time = 0; time < 3; ++time) g.Press(g.Row("phBag", row));
  // Item 276 is no character, so its arrival must leave the three chosen ones in place.
  Give(player, {{"type", 0}, {"id", 276}, {"count", 1}});  // loot arrives
  g.Advance(0.5);
  EXPECT_TRUE(g.Enabled("btnDo"));
  // Giving one back puts the used-up stack into the list again, where the next loop looks for it.
  g.Press("phInput1");
  EXPECT_FALSE(g.Enabled("btnDo")) << "one is back in the bag";
  while (g.Item(g.Row("phBag", row)) != 6655) ++row;
  g.Press(g.Row("phBag", row));
  auto count_better = [] {
    int64_t count = 0;
    for (const ItemPtr& item : GreekCC::GetBagItemsByQuality(2)) count += item->num;
    return count;
  };
  const int64_t better = count_better();
  g.Press("btnDo");
  // The three are used up and one character of grade 2 has come, whichever it was: the draw is
  // random, so only the sum is compared.
  EXPECT_EQ(std::tuple(g.Count(6655), count_better()), std::tuple(0, better + 1));

  // A stack of two can't be three.
  const ItemPtr pair = bag.GetItem(6656);
  // The server refuses at the third use of the stack, before it takes any, so both remain.
  cc.SendMix({pair, pair, pair});
  g.Advance(0.5);
  EXPECT_EQ(g.Count(6656), 2);
}

TEST_F(GreekTest, OnlySomeGradesCallForMixing) {
  Give(player, {{"type", 0}, {"id", 6683}, {"count", 3}});
  // Takes away the lower characters that could call for mixing themselves, so that only the three
  // of 6683 are left to decide.
  Pay(player, {{"type", 0}, {"id", 6655}, {"count", 3}});
  for (int item_id : {6651, 6652, 6653, 6654, 6656})
    Pay(player, {{"type", 0}, {"id", item_id}, {"count", 1}});
  g.Advance(3);
  // There are enough of grade 3, yet the reminder stays off, because it also looks at the grade's
  // canCompound.
  EXPECT_TRUE(GreekCC::GetQualityRemind(3));
  EXPECT_EQ(g.Remind("GreekMixRemind"), 0);
}

TEST_F(GreekTest, CharactersThatNeedALevelCallForMixingOnceItIsReached) {
  constexpr int kCharacter = 6657;
  // Empties the bag of the other characters, so that only 6657 can set off the reminder.
  for (int item_id = 6651; item_id <= 6656; ++item_id)
    Pay(player, {{"type", 0}, {"id", item_id}, {"count", g.Count(item_id)}});
  const double level = player.attrs[CREATURE_LEVEL];
  // Changes the config in place, so that the character needs one level more than the player has.
  ConfigManager::Instance->GetItemConfig(kCharacter)
      .Set("conds", Value::List({Value{{"cond", ItemData::ucLevel}, {"value", level + 1}}}));
  Give(player, {{"type", 0}, {"id", kCharacter}, {"count", 3}});
  g.Advance(3);
  EXPECT_EQ(g.Remind("GreekMixRemind"), 0);
  // Nothing in the bag changes here; the reminder must follow from the level alone.
  player.SetAttr(CREATURE_LEVEL, level + 1);
  g.Advance(3);
  EXPECT_EQ(g.Remind("GreekMixRemind"), 1);
}

TEST_F(GreekTest, KnowsTheCharactersOfABrowsedPlayer) {
  cc.BrowsePlayer(7, 0);
  // Role 7, then one kind with one totem of two slots: the first is empty, the second has 6651.
  g.Recv(kZodiac, 29, UInt(7), UChar(1), UChar(1), UChar(2), UShort(0), UShort(6651));
  EXPECT_EQ(cc.GetChars(1, true)[2], 6651);
  cc.BrowsePlayer(8, 0);
  // Asking for another player must hide the answer for the one before, even while the new one
  // hasn't come.
  EXPECT_EQ(cc.GetChars(1, true).Count(), 0u);
}

TEST_F(GreekTest, SlotsMissingInAMessageKeepTheirState) {
  // Kind 1, totem 2, then a count and that many slots. The second message has only one slot, so it
  // clears the first and leaves 14002.
  g.Recv(kZodiac, 27, UChar(1), UChar(2), UChar(2), UShort(14001), UShort(14002));
  g.Recv(kZodiac, 27, UChar(1), UChar(2), UChar(1), UShort(0));
  EXPECT_EQ(cc.GetChars(2)[1], 0);
  EXPECT_EQ(cc.GetChars(2)[2], 14002);
}

}  // namespace
