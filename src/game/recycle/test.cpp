/*
 * Plays melting from the player's side against the local server and compares the client's list and
 * ticks with what is left in the bag. The fixture empties the bag and puts on a sword, so that
 * each test starts from the same worn equipment. Tests then give items, let time pass so that the
 * messages arrive, and look at the list, the page or the messages sent. The last test does without
 * the local server and feeds the messages by hand, to control when the settings come.
 */
#include <algorithm>
#include <random>

#include "game/bag/bag_data.h"
#include "game/destiny/api.h"
#include "game/equip/equip_data.h"
#include "game/recycle/api.h"
#include "game/recycle/recycle_ctrl.h"
#include "net/messages/system_8.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// A warrior, who wears the better sword, and finds common ones in the bag.
struct RecycleTest : testing::Test {
  static constexpr int kSword = 101, kBetterSword = 104, kStaff = 102, kHelmet = 111;
  Game g{{"BagCtrl", "EquipCtrl", "SettingCtrl", "NobilityCtrl", "RecycleCtrl", "XinMoCtrl", "DefaultCC",
          "FuseCtrl"}};
  Player& player = g.UseRealm();
  // These members must stay below g, as members are initialized in the order of their declaration
  // and the singletons are used right here.
  RecycleSetCC& set = *RecycleSetCC::Instance;
  BagData& bag = *BagData::Instance;

  RecycleTest() {
    g.Advance(1);
    // The loop runs over a copy, because TakeOut changes the vector of items.
    for (const ItemPtr& item : std::vector(player.Get<Bag>().items)) TakeOut(player, item->series);
    Add(kBetterSword);
    // Wearing needs the client's own item, which is there because Add lets time pass after giving
    // it.
    EquipData::Instance->line->Wear(0, bag.GetItem(kBetterSword)->series);
    g.Advance(0.5);
  }
  // Gives the items one by one, then waits once for the client to hear of them. A test that needs
  // a shorter wait must call Give itself.
  void Add(int item_id, int times = 1) {
    for (; times > 0; --times) Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(0.5);
  }
  // The ids come in the order of the list, and the tests compare that order too.
  std::vector<int> Listed() const {
    std::vector<int> ids;
    for (const ItemPtr& item : set.GetRecyclableList()) ids.push_back(int(item->item_id));
    return ids;
  }
};

TEST_F(RecycleTest, ListsOnlyItemsThatTheRoleNoLongerNeeds) {
  for (int id : {kSword, kBetterSword, kStaff, kHelmet, 276}) Add(id);
  // The role wears no helmet, so it may need this one. Gems can't be melted.
  EXPECT_EQ(Listed(), (std::vector{kSword, kBetterSword, kStaff}));
  // With the sword off, both swords may be needed again, so just the staff stays in the list.
  EquipData::Instance->line->Do(EquipLine::Act::Off, EquipData::Instance->GetEquipDataBySolt(0), 0);
  g.Advance(0.5);
  EXPECT_EQ(Listed(), std::vector{kStaff});  // of another profession
  set.HandleToggle(RecycleSetType::Equip, 2);
  EXPECT_EQ(Listed(), std::vector<int>());
}

// They can't be thrown away, and each has a row in the settings.
TEST_F(RecycleTest, PiecesOfGodsAndSealsCanBeMelted) {
  // The name in the message tells which of the pieces has no awards.
  for (int id : {183, 199, 201, 217, 245, 399, 483})
    EXPECT_TRUE(RecycleApi::GetAwards(id)) << ItemData::GetItemName(id);
}

TEST_F(RecycleTest, MeltsTickedItemsAndPaysOnce) {
  Add(kSword, 2);
  Add(kStaff);
  g.Open("Bag#Recycle");
  const double gold = player.attrs[ACTOR_BIND_GOLD];
  EXPECT_EQ(g.Item(g.Row("phMine", 3)), kStaff);
  // All three items are ticked at first, so this press unticks the staff. No wait is needed before
  // melting, as the items were there when the page opened.
  g.Press(g.Row("phMine", 3));
  g.Press("btnDo");
  EXPECT_EQ(bag.GetBagItemCount(), 1);
  EXPECT_TRUE(bag.GetItem(kStaff));
  EXPECT_EQ(player.attrs[ACTOR_BIND_GOLD], gold + 2 * 22);  // a noble gets a tenth more
  g.Press("btnDo");
  EXPECT_NE(g.Notices(), "");
  EXPECT_TRUE(bag.GetItem(kStaff));  // unticked items stay unticked
}

TEST_F(RecycleTest, LootThatHasJustComeInIsKept) {
  Add(kSword);
  g.Open("Bag#Recycle");
  g.Advance(1);
  // Add would wait half a second by itself, so the staff is given directly. At the first press it
  // has been shown for at most 0.3 seconds, less than the page demands; at the second, the wait is
  // long enough.
  Give(player, {{"id", kStaff}, {"count", 1}});
  g.Advance(0.3);
  g.Press("btnDo");
  EXPECT_FALSE(bag.GetItem(kSword));
  EXPECT_TRUE(bag.GetItem(kStaff));
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_FALSE(bag.GetItem(kStaff));
}

TEST_F(RecycleTest, MeltsNothingWhileThePlayerTapsOn) {
  Add(kSword);
  g.Open("Bag#Recycle");
  g.Advance(1);
  const Node melt = g.N("btnDo").SetMeaning(1);  // until now something else was there
  for (int i = 0; i < 5; ++i) g.Tap(melt), g.Advance(0.3);
  EXPECT_TRUE(bag.GetItem(kSword));
  // The same button works once the run of taps is over, so it was the tapping that held it back.
  g.Press(melt);
  EXPECT_FALSE(bag.GetItem(kSword));
}

TEST_F(RecycleTest, MaterialForFusingWornPiecesIsNotTicked) {
  const ItemPtr worn = EquipData::Instance->GetEquipDataBySolt(0);
  Add(kSword);
  Add(int(worn->item_id));
  auto ticked = [&] { return set.GetSelectList().size(); };
  EXPECT_EQ(Listed().size(), 2);
  EXPECT_EQ(ticked(), 1);
  // A tick by hand overrides the default, which leaves a copy of the worn piece unticked.
  set.UpdateSelectList(bag.GetItem(worn->item_id));
  EXPECT_EQ(ticked(), 2);
  Add(int(worn->item_id), 10);  // the worn one takes nine of the eleven
  // The bag holds the common sword and eleven copies. The sword, the two copies beyond the nine
  // and the one ticked by hand, which is among the nine, make four.
  EXPECT_EQ(ticked(), 4);
}

TEST_F(RecycleTest, SettingsAreKeptByTheServer) {
  g.Open("RecycleSet");
  g.Press(g.N("phSet11")["checkOn"]);
  EXPECT_FALSE(set.GetJobSet(RecycleSetType::Equip, 1).chosen);
  EXPECT_TRUE(set.GetJobSet(RecycleSetType::Equip, 2).chosen);
  Feature::CloseViewByDef("RecycleSet");
  g.Advance(0.5);
  // Entering again makes the server send the settings, so the checks below see what it stored.
  player.Enter();
  g.Advance(0.5);
  EXPECT_FALSE(set.GetJobSet(RecycleSetType::Equip, 1).chosen);
  EXPECT_TRUE(set.GetJobSet(RecycleSetType::Equip, 2).chosen);
  // Closing the window sent one message, and entering again added none.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Bag, 38), 1);
}

TEST_F(RecycleTest, AutoRecyclingEmptiesAFullBag) {
  const int cells = player.Get<Bag>().cells;
  SettingApi::ChangeSetting(SETTING_TYPE::AUTO_RECYCLE, true);
  Add(kStaff, cells * 3 / 4);
  g.Advance(3);
  EXPECT_EQ(bag.GetBagItemCount(), cells * 3 / 4);
  // The bag goes from 3/4 to 13/16 full: with 160 cells, 120 items stay and 130 are melted. The
  // limit must lie between the two for this test to hold.
  Add(kStaff, cells / 16);
  g.Advance(3);
  EXPECT_EQ(bag.GetBagItemCount(), 0);
}

// Melting a raised piece would lose its levels.
TEST_F(RecycleTest, RaisedPiecesAreKept) {
  for (auto [kind, piece] : {std::pair{RecycleSetType::XinMo, 13811}, {RecycleSetType::Ancient, 183}}) {
    set.HandleToggle(kind, 1);
    // One copy is worn and the other stays in the bag, where it is listed until it is raised.
    Add(piece, 2);
    g.Wear(piece);
    EXPECT_EQ(Listed(), std::vector{piece});
    // The level is set on the client's item alone, which is enough, as the list is made anew on
    // each call.
    bag.GetItem(piece)->fuseLv = 2;
    EXPECT_EQ(Listed(), std::vector<int>());
  }
}

// The role may raise it, too.
TEST_F(RecycleTest, AHigherPieceIsKeptThoughTheWornOneWasRaised) {
  constexpr int kHigherSword = 2495;
  EquipData::Instance->GetEquipDataBySolt(0)->fuseLv = 5;
  Add(kHigherSword);
  // The worn sword, raised to 5, still beats the higher one, so a rule that kept only better
  // pieces would melt it.
  EXPECT_FALSE(EquipData::Instance->line->Better(bag.GetItem(kHigherSword)));
  EXPECT_EQ(Listed(), std::vector<int>());
}

TEST_F(RecycleTest, ArmourOfTheOtherSexDoesNotReplaceAKeptOne) {
  // The two sexes have neighbouring ids: for sex 0 this gives 109, 2498 and 2499, for sex 1 it
  // gives 110, 2499 and 2498.
  const int sex = int(player.attrs[ACTOR_SEX]), worn = 109 + sex, higher = 2498 + sex, others = 2499 - sex;
  Add(worn);
  g.Wear(worn);
  EquipData::Instance->GetEquipDataBySolt(1)->fuseLv = 5;
  // The level drops only after the first armour has been put on. The higher piece must be kept
  // although the role can't wear it yet.
  g.Role(CREATURE_LEVEL, 55);  // too low for both
  Add(higher);
  Add(others);
  EXPECT_EQ(Listed(), std::vector{others});
}

TEST_F(RecycleTest, OneCopyWithABetterMarkIsKeptThoughTheWornOneWasRaised) {
  constexpr int kMaxHp = 5;
  g.Stub(Destiny::GetEquipRandomAttr, [](int, int) { return Value{{"type", kMaxHp}, {"value", 900}}; });
  EquipData::Instance->GetEquipDataBySolt(0)->fuseLv = 5;
  Add(kBetterSword);
  const ItemPtr copy = bag.GetItem(kBetterSword);
  // Without a mark the copy is listed, so the mark alone makes the difference below.
  EXPECT_EQ(Listed(), std::vector{kBetterSword});
  copy->destiny = copy->destiny_att1 = 1;
  EXPECT_EQ(Listed(), std::vector<int>());
  Add(kBetterSword, 2);  // a night of fights would fill the bag with them
  for (const ItemPtr& item : bag.GetItemDataList()) item->destiny = item->destiny_att1 = 1;
  // Three equally marked copies are in the bag now; one is kept and two may go.
  EXPECT_EQ(Listed(), std::vector(2, kBetterSword));
}

// Takes random steps: gets and wears pieces, changes settings, melts by hand and by auto-recycling. Unticked items must stay, and so must
// items that weren't listed.
TEST_F(RecycleTest, NeverMeltsUntickedOrUnlistedItems) {
  constexpr int kPieces[] = {kSword, kBetterSword, kStaff, kHelmet, 276};
  Cfg("BaseEquipMeltingConfig").Set("autoRecycleRate", 1);  // it always counts as full
  g.Open("Bag#Recycle");
  // The fixed seed makes each run take the same steps, so a failure can be repeated by its step
  // number.
  std::mt19937 random(3);
  std::set<uint64_t> kept;
  int melted = 0;
  for (int step = 0; step < 400; ++step) {
    // Holds what must survive this step: all that was unticked by hand so far, and what isn't
    // listed before the step begins.
    std::set<uint64_t> safe = kept;
    for (const ItemPtr& item : bag.GetItemDataList())
      if (!set.CheckOneBagItem(item)) safe.insert(item->series.Number());
    const std::vector<ItemPtr> ticked = set.GetSelectList();
    const auto& items = player.Get<Bag>().items;
    const size_t had = items.size();
    switch (random() % 9) {
      case 0:
      case 1:
      case 2: Add(kPieces[random() % std::size(kPieces)]); break;
      case 3:
        if (ticked.empty()) break;
        set.UpdateSelectList(ticked[random() % ticked.size()]);
        // Asks again for each item that was ticked, and from now on expects those that lost their
        // tick to stay for good.
        for (const ItemPtr& item : ticked)
          if (!set.GetIsSelect(item)) kept.insert(item->series.Number()), safe.insert(item->series.Number());
        break;
      case 4: g.Press("btnDo"); break;
      case 5: SettingApi::ChangeSetting(SETTING_TYPE::AUTO_RECYCLE, random() % 2); break;
      // New settings may bring unlisted items into the list, so from here only the unticked ones
      // are sure to stay.
      case 6: set.HandleToggle(RecycleSetType::Equip, 1 + int(random() % 3)), safe = kept; break;
      case 7:
        if (const ItemPtr sword = bag.GetItem(random() % 2 ? kSword : kBetterSword))
          if (!safe.contains(sword->series.Number())) EquipData::Instance->line->Wear(0, sword->series);
        safe = kept;  // other worn equipment changes the list
        break;
      case 8:
        Feature::CloseViewByDef("Bag");
        // The kept items aren't reset here: ticks removed by hand must outlast both the closed
        // page and the forgotten caches.
        ForgetCaches();
        Add(kStaff);  // starts auto-recycling
        g.Advance(3);
        g.Open("Bag#Recycle");
        break;
    }
    // Waits of 0 to 3 seconds let some presses come while loot is still too new, and others after
    // that.
    g.Advance(double(random() % 4));
    melted += items.size() < had;
    for (const uint64_t series : safe)
      ASSERT_TRUE(
          std::ranges::any_of(items, [=](const ItemPtr& item) { return item->series.Number() == series; }))
          << "after step " << step;
  }
  // Without this the test would also pass if nothing were ever melted.
  EXPECT_GT(melted, 15);
}

// The settings may keep what the defaults would melt.
TEST(Recycle, NothingIsMeltedBeforeTheSettingsAreThere) {
  Game g{{"BagCtrl", "EquipCtrl", "RecycleCtrl"}};
  g.Stub(SettingApi::GetOneSysSetting, true);
  g.Day(1);
  SCRoleBagItemList list;
  for (int i = 1; i <= BagData::Instance->GetBagGridNum(); ++i) {
    auto item = ItemData::CreateItemBaseVo(ItemData::GetItemConfig(102));
    // Each staff needs a series of its own, since items are told apart by it.
    item->series = Series(1, uint32_t(i));
    item->num = 1;
    list.item_list.push_back(item);
  }
  g.Recv(list);
  g.Advance(5);
  // The bag is full and auto-recycling is on, so only the missing settings hold the request back.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Equip, 41), 0);
  MeltSet keep;
  keep.type = int(RecycleSetType::Equip);
  // With this flag the staffs are kept, so knowing the settings isn't enough by itself. With 15
  // below, the same bag is melted.
  keep.flag = 1;
  g.Recv(ProtocolIDConst::Bag, 36, UChar(1), keep);
  g.Advance(5);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Equip, 41), 0);
  keep.flag = 15;
  g.Recv(ProtocolIDConst::Bag, 36, UChar(1), keep);
  g.Advance(5);
  EXPECT_GT(g.SentCount(ProtocolIDConst::Equip, 41), 0);
}

}  // namespace
