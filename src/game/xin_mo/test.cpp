/*
 * Plays the demon feature through a whole game and checks it from two sides: what the windows
 * show, and what XinMoCC holds. The fixture gives each test a new realm and player. Some tests
 * press buttons and let the realm answer; others feed in a server message with Recv to reach a
 * state directly. Reminders are refreshed with a delay, so time has to advance before they are
 * read.
 */
#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/xin_mo/xin_mo_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// The tests count on from these ids: kSword + pos - 1 is the first demon's piece for a position,
// and kPill + 1 raises the second demon.
constexpr int kSword = 13811, kSecondSword = 13831, kPill = 13931, kStone = 13937;

struct XinMoTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "AvatarManager", "BrowseCtrl", "XinMoCtrl"}};
  Player& player = g.UseRealm();
  XinMoCC& cc = *XinMoCC::Instance;
  XinMoTest() { g.Advance(2); }
  int Worn(int slot, int pos) {
    const ItemPtr item = cc.GetVo(slot).equips[size_t(pos)];
    return item ? int(item->item_id) : 0;
  }
};

TEST_F(XinMoTest, DemonsAreWokenAndRaised) {
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  EXPECT_EQ(g.Remind("XinMoActive"), 1);
  g.Open("XinMo#XinMo");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "请先唤醒这个心魔");
  // Pressing a sleeping demon asks to wake it. The answer opens XinMoActive, which is closed again
  // before the next press.
  g.Press(g.Row("phDemons", 1));
  EXPECT_TRUE(cc.GetVo(1).is_active);
  Feature::CloseViewByDef("XinMoActive");
  g.Advance(0.5);
  g.Press(g.Row("phDemons", 2));
  EXPECT_TRUE(Feature::IsOpenByDef("XinMoActive"));
  Feature::CloseViewByDef("XinMoActive");
  g.Advance(0.5);
  EXPECT_TRUE(cc.GetVo(2).is_active);
  const int pills = g.Count(kPill + 1);
  g.Press("btnDo");
  EXPECT_EQ(cc.GetVo(2).lv, 1);
  EXPECT_EQ(g.Count(kPill + 1), pills - 4);
  EXPECT_EQ(g.Text("labLv"), "Lv.1");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

// After more than `combinTimes` merges all demons can be woken at once.
TEST_F(XinMoTest, TheDotCallsForEachDemonThatCanBeWoken) {
  // One more than combinTimes, because CountDemons compares with "greater than"; the days alone
  // would allow fewer than six.
  const int merges = int(Cfg("DemonsCfg")["combinTimes"].Int()) + 1;
  g.Day(300, 2, merges);
  for (int slot = 1; slot <= XinMoCC::SlotCount; ++slot) {
    EXPECT_EQ(g.Remind("XinMoActive"), 1);
    g.Recv(XinMoCmd::kAwoken, slot);
    g.Advance(3);
  }
  EXPECT_EQ(g.Remind("XinMoActive"), 0);
}

TEST_F(XinMoTest, WokenDemonsCanBeRaisedAfterAnotherMerge) {
  cc.SendActive(2);
  g.Advance(1);
  Feature::CloseViewByDef("XinMoActive");
  g.Day(300, 1, 2);
  g.Open("XinMo#XinMo");
  // Only one demon can be woken by the days now, but the second keeps its row because it is awake.
  g.Press(g.Row("phDemons", 2));
  g.Press("btnDo");
  EXPECT_EQ(cc.GetVo(2).lv, 1);
}

TEST_F(XinMoTest, TheNextDemonWearsOnceTheFirstWearsAll) {
  g.Wear(kSecondSword);
  // The second demon wears nothing while the first still has an empty place.
  EXPECT_EQ(Worn(2, 1), 0);
  for (int pos = 1; pos <= XinMoCC::EquipCount; ++pos) {
    EXPECT_EQ(cc.GetEquipIndex(), 1);
    g.Wear(kSword + pos - 1);
  }
  EXPECT_EQ(cc.GetEquipIndex(), 2);
  const ItemPtr second = BagData::Instance->GetItem(kSecondSword);
  g.Open("Role#XinMo");
  EXPECT_EQ(g.Item("phPos1"), kSword);
  // The page opened on the first demon; the flight to place 201 makes it change to the second.
  EquipLine::Of(second)->Fly(second);
  g.Advance(2);
  EXPECT_EQ(g.Item("phPos1"), kSecondSword);
  EXPECT_EQ(Worn(2, 1), kSecondSword);
}

// Essence stays in a piece that is taken off.
TEST_F(XinMoTest, EssenceMakesAPieceStronger) {
  g.Wear(kSword);
  g.Open("XinMo#JingHua");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), L("XinMo.Tip8"));
  const double attack = player.attrs[CREATURE_PHYSICAL_ATTACK_MAX];
  for (int count = 1; count <= 5; ++count) {
    g.Press(g.Row("phGrid", 1));
    g.Press("btnDo");
    EXPECT_EQ(cc.GetVo(1).equips[1]->fuseLv, count);
  }
  EXPECT_FALSE(g.Enabled("btnDo"));
  EXPECT_GT(player.attrs[CREATURE_PHYSICAL_ATTACK_MAX], attack);
  // This takes the place of kSword, which goes back to the bag with its stones.
  g.Wear(kSword + 10);
  EXPECT_EQ(BagData::Instance->GetItem(kSword)->fuseLv, 5);
}

TEST_F(XinMoTest, ShowsTheDemonsOfAnotherPlayer) {
  g.Browse("Browse#XinMo");
  EXPECT_EQ(g.Item("phPos1"), kSword);
  EXPECT_EQ(Worn(1, 1), 0);
  g.Press(g.Row("phDemons", 2));
  EXPECT_EQ(g.Item("phPos1"), 0);
}

TEST_F(XinMoTest, ShowsAllDemonsOfAnotherPlayerAfterAnotherMerge) {
  g.Day(300, 1, 2);
  g.Browse("Browse#XinMo");
  List<XinMoCmd::Seen> all;
  all.Push({});
  // A level above 0 marks the second demon as awake, so it is shown although the days allow only
  // one.
  all.Push({.level = UShort(5)});
  g.Recv(XinMoCmd::kBrowsed, BrowseApi::GetAttr(ENTITY_ID), all);
  g.Advance(0.5);
  g.Press(g.Row("phDemons", 2));
  EXPECT_TRUE(g.Text("richName").ends_with("Lv.5"));
}

// One more demon can be woken on each day after a merge.
TEST(XinMo, BeforeTheFirstMergeNoDemonCanBeWoken) {
  Game g{{"XinMoCtrl"}};
  g.Day(5);
  g.Advance(1);
  EXPECT_FALSE(Feature::OpenViewByDef("XinMo#XinMo"));
  g.Day(9, 1, 1);
  g.Advance(1);
  EXPECT_TRUE(Feature::OpenViewByDef("XinMo#XinMo"));
}

}  // namespace
