/*
 * Plays the gem pages and their controller in a running game and checks the set gems, the bag and
 * the texts on screen. The fixture starts the controllers, plays against the local realm and lets
 * time pass before each test. The tests then press nodes or send requests, advance the clock so
 * that answers can arrive, and compare. One test works without the realm and delivers the server's
 * messages itself, to control when they come.
 */
#include "game/bag/bag_data.h"
#include "game/stone/stone_ctrl.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/view_manager.h"

using enum OBJ_ATTR::Key;

namespace {

constexpr int kRed1 = 272, kRed2 = 273, kBlue1 = 11571, kGreen1 = 11581;

struct StoneTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "EquipmentCtrl", "QianghuaCtrl", "StoneCtrl", "TipCtrl"}};
  Player& player = g.UseRealm();
  StoneCtrl& stones = *StoneCtrl::Instance;
  int Gem(int slot, int place) { return stones.GetInfoBySlot(slot)[place].item_id; }
  // The gem must be in the bag, as its series is read from there. The half second gives the realm
  // time to answer; without it the old state would be read.
  void Set(int slot, int place, int id) {
    StoneCtrl::SendEquipInlayGemReq(slot, place, BagData::Instance->GetItem(id)->series);
    g.Advance(0.5);
  }
  // Time for the login and the first list of gems, without which the slots could not be read.
  StoneTest() { g.Advance(2); }
};

TEST_F(StoneTest, AGemIsChosenSetAndTakenOff) {
  // Power and count are taken before anything is set, so the end of the test can show that taking
  // the gem off restores both exactly.
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const int gems = g.Count(kRed2);
  g.Open("Equipment#Stone");
  g.Advance(0.5);
  g.Press("phPos1");
  g.Click(g.Row("phGrid", 1));  // the highest comes first
  g.Advance(2);
  EXPECT_EQ(Gem(1, 1), kRed2);
  EXPECT_EQ(g.Count(kRed2), gems - 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(g.Text(g.N("phPos1")["richName"]), "二级红宝石");

  g.Press("phPos1");
  g.Press("btnOther");
  EXPECT_EQ(Gem(1, 1), 0);
  EXPECT_EQ(g.Count(kRed2), gems);
  EXPECT_EQ(player.attrs[ACTOR_BATTLE_POWER], power);
}

// The gem that is taken out can be chosen again, however long the server takes.
TEST(Stone, TheChooserFollowsTheAnswer) {
  // No realm here, so nothing answers the unload request until the test does.
  Game g{{"BagCtrl", "EquipCtrl", "EquipmentCtrl", "QianghuaCtrl", "StoneCtrl", "TipCtrl"}};
  SCEquipInsetInfo info;
  for (int slot = 1; slot <= StoneCtrl::kSlots; ++slot) {
    StoneCtrl::Stones places;
    for (int place = 1; place <= StoneCtrl::kPlaces; ++place) places.Push({});
    // Only the first place of each slot is opened and filled, so the press on phPos1 shows the tip
    // of a red gem.
    places.At(1).is_open = 1;
    places.At(1).item_id = kRed1;
    info.stone_info.Push(places);
  }
  g.Recv(info);
  g.Open("Equipment#Stone");
  g.Press("phPos1");
  g.Press("btnOther");
  g.Advance(3);
  // Three seconds without an answer: the wish to change must not open the chooser by itself.
  EXPECT_FALSE(Feature::IsOpenByDef("StoneChoose"));
  SCEquipUnloadStoneResult out;
  out.equip_slot = 1;
  out.stone_slot = 1;
  g.Recv(out);
  SCAddOneItemToBag gem;
  gem.equip = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(kRed1));
  gem.equip->series = Series(1, 7);
  gem.equip->num = 1;
  // The gem comes half a second after the unload result, when the chooser has already been asked
  // for, so its list has to take in a late arrival.
  g.Advance(0.5);
  g.Recv(gem);
  g.Advance(0.5);
  EXPECT_EQ(g.Item(g.Row("phGrid", 1)), kRed1);
}

TEST_F(StoneTest, ASlotTakesOneOfEachKind) {
  Set(1, 1, kRed1);
  for (const ItemPtr& gem : stones.GetBagListByEquipSlot(1))
    EXPECT_NE(ItemData::GetItemConfig(gem->item_id)->suitId, 1);
  EXPECT_TRUE(stones.isEquipBestStone(1, true));
  Set(1, 2, kBlue1);
  // Red and blue fill the two places that are open at this point.
  EXPECT_FALSE(stones.isEquipBestStone(1, true));  // no room for the green one
  EXPECT_TRUE(stones.isEquipBestStone(1));         // a higher red one
  // The bag still has a red gem of level 2 above the one of level 1, but no blue one above the one
  // that is set.
  EXPECT_TRUE(stones.hasBestStone(1, 1));
  EXPECT_FALSE(stones.hasBestStone(1, 2));
  // One red and one blue gem of level 1 each: 1 + 1 = 2.
  EXPECT_EQ(stones.GetAllStoneLevel(), 2);
  // The request is sent all the same, since the client does not check kinds when sending; place 2
  // must keep its blue gem.
  Set(1, 2, kRed2);  // a second red one is refused
  EXPECT_EQ(Gem(1, 2), kBlue1);
}

TEST_F(StoneTest, PlacesAreOpenedByACircleOrForAPrice) {
  // One circle short of the two that place 4 needs, so the first press gives only a notice. The
  // coins are for place 3.
  player.SetAttr(ACTOR_CIRCLE, 1);
  player.SetAttr(ACTOR_BIND_COIN_L, 50000);
  g.Open("Equipment#Stone");
  g.Advance(0.5);
  EXPECT_FALSE(stones.CanOpenSlot4(1));
  g.Press("phPos4");
  EXPECT_EQ(g.Notices(), "2转开启");
  player.SetAttr(ACTOR_CIRCLE, 2);
  g.Advance(0.5);
  EXPECT_TRUE(stones.CanOpenSlot4(1));
  g.Press("phPos4");
  EXPECT_TRUE(stones.GetInfoBySlot(1)[4].is_open);
  // The circle is still high enough, but a place that is open is no longer one to open.
  EXPECT_FALSE(stones.CanOpenSlot4(1));

  g.Press("phPos3");
  EXPECT_TRUE(stones.GetInfoBySlot(1)[3].is_open);
}

TEST_F(StoneTest, TheTabOfGemsLeadsBackFromMakingThem) {
  // High enough for the mixing page, which stays locked below level 45.
  player.SetAttr(CREATURE_LEVEL, 100);
  g.Open("Equipment#Stone");
  g.Advance(0.5);
  g.Press("btnMix");
  EXPECT_TRUE(Feature::IsOpenByDef("Equipment#StoneMix"));
  g.Press(ViewManager::Instance->GetUiNode("Equipment", "Equipment#Stone"));
  EXPECT_TRUE(Feature::IsOpenByDef("Equipment#Stone"));
}

TEST_F(StoneTest, SeveralGemsAreMadeAtOnce) {
  g.Open("Equipment#StoneMix");
  g.Advance(0.5);
  EXPECT_EQ(g.Text("labTarget"), "二级红宝石");
  const int reds = g.Count(kRed1), higher = g.Count(kRed2);
  // The figures below depend on nine: at three gems each, three is the most that can be made.
  ASSERT_EQ(reds, 9);
  g.Click("btnSub");
  EXPECT_EQ(g.Text("labCount"), "1");
  // Four presses from 1 would reach 5, but the count stops at 3.
  for (int i = 0; i < 4; ++i) g.Click("btnAdd");
  EXPECT_EQ(g.Text("labCount"), "3");
  g.Click("btnSub");
  g.Press("btnDo");
  // The count was put back to 2, so 2 x 3 = 6 red gems are used and 9 - 6 = 3 remain.
  EXPECT_EQ(g.Count(kRed1), 3);
  EXPECT_EQ(g.Count(kRed2), higher + 2);
  EXPECT_EQ(g.Text("labCount"), "1");  // there is material for one more
}

TEST_F(StoneTest, AKindWithoutMaterialOpensAtItsLowestGem) {
  g.Open("Equipment#StoneMix");
  g.Advance(0.5);
  // Without its blue gems the second kind has nothing to work with, and the page must still choose
  // a target for it: level 2, the lowest that can be made.
  TakeOut(player, BagData::Instance->GetItem(kBlue1)->series);
  g.Advance(0.5);
  g.Press(g.Row("phAccordion", 2));
  EXPECT_EQ(g.Text("labTarget"), "二级蓝宝石");
}

TEST_F(StoneTest, EmptyPlacesTellWhetherAGemFits) {
  // One level below the 45 at which mixing opens, so the button shows the condition first and its
  // name at the end.
  player.SetAttr(CREATURE_LEVEL, 44);
  // The list is a copy, so gems can be taken out of the bag while the loop runs over it.
  for (const ItemPtr& gem : StoneCtrl::GetBagStoneCfgList())
    if (gem->item_id != kRed1) TakeOut(player, gem->series);
  g.Open("Equipment#Stone");
  g.Advance(1);
  EXPECT_EQ(g.Text("btnMix"), "合成45级开启");
  auto says = [&] { return g.Text(g.N("phPos2")["richName"]); };
  EXPECT_EQ(says(), "可镶嵌");
  Set(1, 1, kRed1);
  // Red gems remain in the bag, so the text asks for another kind and does not say that there are
  // no gems.
  EXPECT_EQ(says(), "需另一种宝石") << "only red ones are left";
  player.SetAttr(CREATURE_LEVEL, 45);
  g.Advance(1);
  EXPECT_EQ(g.Text("btnMix"), "宝石合成");
}

// Group 4 is still closed on day 1 and open by day 3, when group 5 is not. A closed group shows as
// an empty list of recipes.
TEST_F(StoneTest, GroupsOpenWithTheAgeOfTheServer) {
  g.Day(1);
  EXPECT_FALSE(stones.mix->GetNext(3).empty());
  EXPECT_TRUE(stones.mix->GetNext(4).empty());
  g.Day(3);
  EXPECT_FALSE(stones.mix->GetNext(4).empty());
  EXPECT_TRUE(stones.mix->GetNext(5).empty());
}

}  // namespace
