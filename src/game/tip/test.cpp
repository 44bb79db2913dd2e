/*
 * Plays through the item tips as a player would: a realm in the same process gives items, the
 * tests press cells and buttons, and then compare the texts of the windows with the state of bag,
 * equipment and role. Most tests share a fixture that starts with the bag open; those that need
 * other modules or another level build their own game. What the realm or a window does takes game
 * time, so Give and TakeOut are mostly followed by Advance before the client is checked. Some
 * tests skip the windows and read the sections or the worn piece directly.
 */
#include "boot/modules.h"
#include "core/config_manager.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/bag/bag_ctrl.h"
#include "game/boss/api.h"
#include "game/equip/equip_data.h"
#include "game/scene/api.h"
#include "game/scene/map/map_loading.h"
#include "game/shop/api.h"
#include "game/tip/api.h"
#include "game/tip/tip_ctrl.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "realm/outfit.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/game.h"
#include "ui/equip/tip_section.h"
#include "ui/rich_text/rich_text_util.h"

using enum OBJ_ATTR::Key;

namespace {

// Holds the running game and opens the bag before each test, because Tap needs the cells of its
// grid. The role starts with some items, so several tests tap an item without giving it first.
struct TipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "TipCtrl", "QianghuaCtrl", "FaBaoCtrl", "ZhenFaCtrl"}};
  Player& player = g.UseRealm();
  BagData& bag = *BagData::Instance;
  TipTest() {
    g.Advance(1);
    g.Open("Bag#Bag");
    g.Advance(0.5);
  }
  // Looks through the grid by place, counted from 1, up to the number of stacks in the bag. A
  // missing item is recorded as a failure and gives an empty node, as a function that returns a
  // value can't use the ASSERT macros.
  Node Cell(int item_id) {
    const int count = int(bag.GetItemDataList().size());
    for (int place = 1; place <= count; ++place)
      if (const Node cell = g.Row("phBagGrid", place); g.Item(cell) == item_id) return cell;
    ADD_FAILURE() << "the bag holds no " << item_id;
    return {};
  }
  void Tap(int item_id) { g.Press(Cell(item_id)); }
  // Names the window as well, since EquipTip and CompareEquipTip can be open together and have
  // nodes with the same names.
  static Node Of(const char* window, const char* node) { return ViewManager::GetView(window)->N(node); }
  // Adds a line break after each of the four nodes, so an empty one still leaves its break in the
  // expected text.
  static std::string Texts(const char* window) {
    std::string text;
    for (const char* node : {"labName", "richHead", "scrollText", "richDesc"})
      text += Game::Text(Of(window, node)) + "\n";
    return text;
  }
};

TEST_F(TipTest, APlayerReadsTheTipOfASwordAndWearsIt) {
  Give(player, {{"id", 101}, {"count", 1}});
  g.Advance(0.5);
  Tap(101);
  // Nothing is worn in the slot yet, so there is nothing to compare with.
  EXPECT_FALSE(Feature::IsOpenByDef("CompareEquipTip"));
  g.Press("btnDo");
  EXPECT_EQ(EquipData::Instance->GetEquipDataBySolt(0)->item_id, 101);
  EXPECT_FALSE(Feature::IsOpenByDef("EquipTip"));

  Tap(104);  // beside the one that it would replace
  EXPECT_EQ(Texts("EquipTip"),
            "玄铁战刀\n武器 · 50级 · 战士\n命格：无\n"
            "基础属性|已穿戴|此件|物理攻击|110-220|↑|20-40|"
            "融合属性|1星  基础属性 +10%\n2星  基础属性 +22%\n3星  基础属性 +36%\n4星  基础属性 +52%\n5星  "
            "基础属性 +70%|"
            "6阶套装|（1/2）|玄铁战刀    玄铁战甲(男)|物理攻击|12-24|获取途径|首领  "
            "\n战士的兵器。\n可获得附魔值 20\n");
  // The arrow stands before the gain over the worn sword, whose own power is therefore 39,600 -
  // 32,400 = 7,200.
  EXPECT_EQ(Game::Text(Of("EquipTip", "richPower")), "战力 39,600   ↑ 32,400");
  EXPECT_EQ(Game::Text(Of("CompareEquipTip", "labName")), "青铜战刀");
  EXPECT_FALSE(Of("CompareEquipTip", "grpBtns").IsVisible());
  // Both windows are open here, so the button has to be taken from EquipTip.
  g.Press(Of("EquipTip", "btnDo"));
  EXPECT_EQ(EquipData::Instance->GetEquipDataBySolt(0)->item_id, 104);
  // The sword that was replaced goes back to the bag.
  EXPECT_TRUE(bag.GetHasItemInBag(101));
  EXPECT_FALSE(Feature::IsOpenByDef("CompareEquipTip"));
}

TEST_F(TipTest, SaysOnWhichHandARingIs) {
  EquipLine* line = EquipData::Instance->line;
  // The left hand is slot 6 and the right one slot 7. The second ring goes to the free hand, so
  // each round finds its ring at kLeft + hand.
  constexpr int kRing = 117, kLeft = 6;
  for (int hand = 0; hand < 2; ++hand) {
    Give(player, {{"id", kRing}, {"count", 1}});
    g.Advance(0.5);
    g.Wear(kRing);
    TipApi::OpenItem(line->GetWorn(kLeft + hand), EquipTip::FROM_BAG_EQUIP);
    g.Advance(0.5);
    EXPECT_EQ(Game::Text(Of("EquipTip", "richHead")),
              hand ? "戒指 · 右戒\n命格：无" : "戒指 · 左戒\n命格：无");
  }
}

// Pages of upgrades open the tip of a worn piece, too.
TEST_F(TipTest, KnowsWhetherAPieceIsWornWhereverItsTipOpens) {
  Give(player, {{"id", 101}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(101);
  const ItemPtr sword = EquipData::Instance->GetEquipDataBySolt(0);
  TipApi::OpenItem(sword, EquipTip::FROM_NORMAL);
  g.Advance(0.5);
  EXPECT_FALSE(Feature::IsOpenByDef("CompareEquipTip"));
  // Slot 0 is a real slot, so the number is compared here. The check below only asks whether there
  // is a slot at all.
  EXPECT_EQ(TipItem(sword, EquipTip::FROM_NORMAL).GetSlot(), 0);
  // A new item with the same id isn't the worn piece: the id alone must not be enough to find a
  // slot.
  EXPECT_FALSE(TipItem(ItemData::ToItem(101), EquipTip::FROM_NORMAL).GetSlot())
      << "the role doesn't have it yet";
}

TEST_F(TipTest, NamesTheTypeOfAngelPieces) {
  constexpr int kAngelShield = 2262;
  TipApi::OpenItem(ItemData::ToItem(kAngelShield), EquipTip::FROM_NORMAL);
  g.Advance(0.5);
  // The test is about the head only, so either window will do.
  const char* window = Feature::IsOpenByDef("EquipTip") ? "EquipTip" : "ItemTip";
  EXPECT_TRUE(Game::Text(Of(window, "richHead")).starts_with("天使圣装"))
      << Game::Text(Of(window, "richHead"));
}

TEST_F(TipTest, TellsWhetherAPairIsWorn) {
  EquipLine* line = EquipData::Instance->line;
  // Both rounds read the tip of the helmet in slot 2. Only the necklace put on in the second round
  // raises its count from 1/2 to 2/2.
  constexpr int kHelmet = 111, kNecklace = 113, kHead = 2;
  for (const auto& [item_id, count] : {std::pair{kHelmet, "1/2"}, {kNecklace, "2/2"}}) {
    Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(0.5);
    g.Wear(item_id);
    const std::string text =
        TipSection::Get(TipItem(line->GetWorn(kHead), EquipTip::FROM_BAG_EQUIP, {{"slot", kHead}})).GetText();
    EXPECT_NE(text.find(count), std::string::npos) << text;
  }
}

constexpr int kPearl = 274;  // an item without a use

TEST_F(TipTest, SplitsAStackByTheKeypad) {
  Give(player, {{"id", kPearl}, {"count", 50}});
  g.Advance(0.5);
  Tap(kPearl);
  g.Press("btnOther");
  g.Press("btn_num_2");
  // The keypad adds the digit to the 1 that is already there, which makes 12 and not 2.
  EXPECT_EQ(g.Text("lbl_pop_num"), "12");
  g.Press("btn_num_ok");
  std::vector<int64_t> stacks;
  for (const ItemPtr& item : bag.GetItemDataList())
    if (item->item_id == kPearl) stacks.push_back(item->num);
  // The old stack keeps 50 - 12 = 38 and its place before the new one.
  EXPECT_EQ(stacks, (std::vector<int64_t>{38, 12}));
}

TEST_F(TipTest, OpensAWholeStackOfPacketsAtOnce) {
  constexpr int kPacket = 623, kStone = 276;
  // The bag may hold stones already, so the test checks the gain: 4 packets with 3 stones each.
  const int64_t before = g.Count(kStone);
  Give(player, {{"id", kPacket}, {"count", 4}});
  g.Advance(0.5);
  Tap(kPacket);
  EXPECT_EQ(g.Text("btnDo"), "全部使用");
  g.Press("btnDo");
  g.Advance(0.5);
  EXPECT_FALSE(bag.GetHasItemInBag(kPacket));
  EXPECT_EQ(g.Count(kStone), before + 4 * 3);
}

TEST_F(TipTest, UsesUpNoMoreItemsThanNeeded) {
  constexpr int kTicket = 575, kBox = 567;
  Give(player, {{"id", kTicket}, {"count", 5}});
  Give(player, {{"id", kBox}, {"count", 2}});
  g.Advance(0.5);
  const ItemPtr ticket = bag.GetItem(kTicket);
  TipApi::ClickUse(ticket, true);
  g.Dialog().Ok();
  // One ticket is asked for although the stack has 5.
  EXPECT_EQ(g.Sent(ProtocolIDConst::Bag, 7), Body(ticket->series, UChar(0), Int(0), UInt(1), Str("")));
  // Ties the box to an activity that is open, while the condition Level40 fails. No window can
  // open then, and both boxes have to stay.
  Value items = Value::NewTable();
  items.Set(kBox, {{"aId", 1}, {"viewLink", "FaBao"}});
  Cfg("CLIENT_GAME_GLOBAL_CFG").Set("SysActivityItem", items);
  g.Stub(Activity::GetSysActivityIsOpen, true);
  g.Cond("Level40", false);
  TipApi::ClickUse(bag.GetItem(kBox), false);  // the window of its activity doesn't open
  g.Advance(0.5);
  EXPECT_EQ(g.Count(kBox), 2);
}

// Such as the last potion, which the role drinks by itself.
TEST_F(TipTest, ClosesWhenItsItemLeavesTheBag) {
  constexpr int kPotion = 268;
  Tap(kPotion);
  g.Advance(0.5);
  ASSERT_TRUE(Feature::IsOpenByDef("ItemTip"));
  const ItemPtr potion = bag.GetItem(kPotion);
  // Another item leaves first: a change of the bag alone must not close the tip, only the loss of
  // its own item.
  TakeOut(player, bag.GetItem(276)->series);
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("ItemTip"));
  TakeOut(player, potion->series);
  g.Advance(0.5);
  EXPECT_FALSE(Feature::IsOpenByDef("ItemTip"));
}

TEST_F(TipTest, AsksBeforeAnythingIsThrownAway) {
  Give(player, {{"id", kPearl}, {"count", 1}});
  g.Advance(0.5);
  Tap(kPearl);
  // The pearl has no use, so the main button offers to throw it away.
  EXPECT_EQ(g.Text("btnDo"), "丢 弃");
  g.Press("btnDo");
  g.Dialog().Cancel();
  g.Advance(0.5);
  EXPECT_TRUE(bag.GetHasItemInBag(kPearl));
  Tap(kPearl);
  g.Press("btnDo");
  EXPECT_EQ(g.Dialog().Text(), "确定丢弃青玉珠吗？");
  g.Dialog().Ok();
  g.Advance(0.5);
  EXPECT_FALSE(bag.GetHasItemInBag(kPearl));
}

TEST_F(TipTest, ShowsTheSectionsOfFeatures) {
  for (const auto& [item_id, says] : std::initializer_list<std::pair<int, std::vector<const char*>>>{
           {6001, {"天枢位", "（0/6）"}}, {6101, {"阶数：1阶", "生命|+240"}}}) {
    Tap(item_id);
    for (const char* text : says)
      EXPECT_NE(Texts("EquipTip").find(text), std::string::npos) << text << Texts("EquipTip");
    // Closed before the next round, so that its text can't come from the tip of the item before.
    Feature::CloseViewByDef("EquipTip");
  }
  Tap(104);
  g.Press("btnDo");
  TipApi::OpenWorn(EquipData::Instance->GetEquipDataBySolt(0), 0);
  g.Advance(0.5);
  EXPECT_EQ(g.Text("btnDo"), "卸 下");
  g.Press("btnDo");
  EXPECT_FALSE(EquipData::Instance->GetEquipDataBySolt(0));
}

TEST_F(TipTest, ABoxGivesTheChosenItem) {
  Value pieces = Value::NewTable();
  for (int id : {2517, 2518, 2519, 2522, 2523, 2524}) pieces.Push({{"id", id}});
  // The entries have no job or sex of their own, so the window takes both from the items. Six go
  // in and four are shown.
  GlobalTable("UseItemChooseItem")[1].Set("itemList", pieces);
  Tap(353);
  g.Press("btnDo");
  const int64_t before = g.Count(2522);
  g.Press("btnSure");
  EXPECT_EQ(g.Notices(), "请先选择一项");
  EXPECT_EQ(g.Text("phGrid"),
            "紫电战刀|紫电头盔|紫电项链|紫电护镯");  // only pieces for the role's profession
  // The second row shown is 2522, the fourth entry of the table. The window has to send 4, the
  // number before filtering, or the realm would give another piece.
  g.Press(g.Row("phGrid", 2));
  // One more box of the same kind makes the stack larger, which doesn't count as using one, so the
  // choice stays.
  for (int loot : {270, 353}) Give(player, {{"id", loot}, {"count", 1}});  // keeps the choice
  g.Advance(0.5);
  g.Press("btnSure");
  EXPECT_EQ(g.Count(2522), before + 1);
  // The role had 2 boxes, got 1 and has opened 1, so 2 are left. Each box that is used clears the
  // choice, which is why the row is pressed again in every round.
  for (int left : {2, 1}) {
    EXPECT_EQ(g.Count(353), left);
    g.Press(g.Row("phGrid", 2));
    g.Press("btnSure");
  }
  EXPECT_FALSE(Feature::IsOpenByDef("SelectItemView"));  // that was the last one

  Give(player, {{"id", 353}, {"count", 1}});
  g.Advance(0.5);
  Tap(353);
  g.Press("btnDo");
  // The choice made for the last box must be gone when the window opens again. Nothing is sent,
  // and the count stays 1.
  g.Press("btnSure");
  EXPECT_EQ(g.Count(353), 1) << "the choice was for the box before";
}

TEST_F(TipTest, ABoxForAPlaceSuitsTheRole) {
  // Here kRing is the row of the ring among the choices, not an item id. The slot for GetPiece
  // below is 6.
  constexpr int kBox = 406, kRing = 3;
  // The two levels lead to different grades, so one box has to give a ring that fits each of them.
  for (int level : {60, 130}) {
    SetLevel(player, level);
    Give(player, {{"id", kBox}, {"count", 1}});
    g.Advance(0.5);
    Tap(kBox);
    g.Press("btnDo");
    EXPECT_EQ(g.Text("phGrid"), "头盔|项链|戒指|腰带");
    const int ring = GetPiece(People::Me(player), GetGrade(level), 6);
    const int64_t before = g.Count(ring);
    // The second press on the same row would open a tip if the choice had an id. A place has none.
    g.Press(g.Row("phGrid", kRing));
    g.Press(g.Row("phGrid", kRing));
    EXPECT_FALSE(Feature::IsOpenByDef("EquipTip")) << "which ring it is, the player sees later";
    g.Press("btnSure");
    EXPECT_EQ(g.Count(ring), before + 1) << level;
    g.Advance(6);
  }
}

TEST_F(TipTest, OneIllusionWorksAtATimeAndEnds) {
  // Reads the mark that TellIllusion sets, as the client's item shows it.
  auto works = [&](int item_id) { return bag.GetItem(item_id)->fuseLv == 1; };
  const double life = player.attrs[CREATURE_MAX_HP_L];
  Tap(553);
  EXPECT_NE(Texts("ItemTip").find("持续时间：1小时"), std::string::npos) << Texts("ItemTip");
  g.Press("btnDo");
  EXPECT_TRUE(works(553));
  EXPECT_GT(player.attrs[CREATURE_MAX_HP_L], life);
  EXPECT_EQ(g.Text("btnDo"), "取 消") << "the tip stays open";

  Feature::CloseViewByDef("ItemTip");
  Tap(554);
  g.Press("btnDo");
  // While another illusion works, the player is asked before it is replaced.
  g.Dialog().Ok();  // in place of the other one
  g.Advance(0.5);
  EXPECT_FALSE(works(553));
  EXPECT_TRUE(works(554));

  Tap(554);
  const std::string before = g.Text("richHead");
  g.Advance(2);
  EXPECT_NE(g.Text("richHead"), before);  // it counts down
  EXPECT_EQ(g.Text("btnDo"), "取 消");
  g.Press("btnDo");
  EXPECT_FALSE(works(554));
  // The life is exactly what it was, so the whole bonus is gone and not just a part of it.
  EXPECT_EQ(player.attrs[CREATURE_MAX_HP_L], life);

  g.Press("btnDo");
  EXPECT_GT(player.attrs[CREATURE_MAX_HP_L], life);
  // The illusion works at this moment. Its bonus has to end with the item, without a cancel.
  TakeOut(player, bag.GetItem(554)->series);  // for a store, or for another player
  EXPECT_EQ(player.attrs[CREATURE_MAX_HP_L], life);

  // Illusion 553 lasts one hour from its first use, also while 554 works in its place. Three hours
  // later the next check takes it out.
  player.server->Get<ServerCalendar>().ahead += 3 * 3600;
  g.Advance(1);
  EXPECT_FALSE(bag.GetHasItemInBag(553));
}

TEST_F(TipTest, BuysAsManyAsTheRoleCanPay) {
  std::pair<int64_t, int> bought;
  g.Stub(ShopApi::GetGoodsById, [](int64_t id) {
    return Value{{"id", id}, {"price", Value::List({{{"type", 0}, {"id", 276}, {"count", 20}}})}};
  });
  g.Stub(ShopApi::BuyItemFromStore, [&](int64_t goods, int count) { bought = {goods, count}; });
  // The shop id in the item's config leads to goods 7, which the purchase below has to name.
  ConfigManager::Instance->GetItemConfig(269).Set("shopId", 7);
  TipApi::OpenItem(ItemData::ToItem(269), EquipTip::FROM_BUY);  // the bag holds 50 of what it costs
  g.Advance(0.5);
  // The count starts at 1. The bag pays for 50 / 20 = 2 pieces, so the first press gives 2, the
  // second changes nothing, and the price is 2 * 20 = 40.
  for (const char* count : {"2", "2"}) {
    g.Press("btnAdd");
    EXPECT_EQ(g.Text("labCount"), count);
  }
  EXPECT_EQ(g.Text("richPrice"), "共 40 强化石");
  g.Press("btnDo");
  EXPECT_EQ(bought, std::pair(int64_t(7), 2));
}

TEST_F(TipTest, SpecialAttributesOfRingsStandApart) {
  constexpr int kRing = 10271;
  Value props = Cfg("SpeItemAttr")[kRing]["props"];
  // The ring needs more than four rows to have special attributes. The added ones go into the
  // table from which the tip is made.
  for (int type : {23, 27, 62}) props.Push({{"type", type}, {"value", 3}});
  const std::string says = TipSection::Get({ItemData::ToItem(kRing), EquipTip::FROM_NORMAL}).GetText();
  EXPECT_NE(says.find("\n特殊属性\n眩晕："), std::string::npos) << says;
}

// Marks in a player's name have no effect.
TEST_F(TipTest, SaysWhereAPieceComesFrom) {
  const ItemPtr item = ItemData::ToItem(104);
  // Without a monster id the section of the origin would be left out.
  item->createMonsterID = 1;
  item->createPlayerName = "{image;x}甲";
  item->createTimeStamp = SERVER_TIME_OFFSET + 86400;
  g.Stub(Boss::GetMosterCfg, [](int) { return Value{{"name", "狼王"}}; });
  TipApi::OpenItem(item, EquipTip::FROM_NORMAL);
  g.Advance(0.5);
  const std::string says = Texts("EquipTip");
  // The braces and the semicolon are gone, while the letters between them stay as plain text.
  EXPECT_NE(says.find("怪物：狼王\n拾取者：imagex甲\n"), std::string::npos) << says;
}

TEST(Tips, SayFromWhichLevelOnAPieceCanBeWorn) {
  constexpr int kHolySword = 6951;
  // Has its own game because the role must be at level 60, below the 65 that the notice names.
  Game g{{"BagCtrl", "EquipCtrl", "HolyEquipCtrl", "TipCtrl"}};
  Player& player = g.UseRealm(60);
  g.Advance(1);
  Give(player, {{"id", kHolySword}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(kHolySword);
  EXPECT_EQ(g.Notices(), "65级开启");
}

// That is the lower one of two worn bracelets.
TEST(Tips, StandBesideThePieceThatWouldBeReplaced) {
  constexpr int kLow = 11765, kMiddle = 11773, kHigh = 11781;  // supreme bracelets
  Game g{{"BagCtrl", "EquipCtrl", "RecycleCtrl", "SupremeCtrl", "TipCtrl"}};
  Player& player = g.UseRealm();
  g.Advance(1);
  for (int item_id : {kLow, kMiddle, kHigh}) Give(player, {{"id", item_id}, {"count", 1}});
  g.Advance(0.5);
  // The higher bracelet goes on first, so a search that just took the first worn one would find
  // the wrong piece.
  for (int item_id : {kHigh, kLow}) g.Wear(item_id);
  const ItemPtr worn = TipCtrl::GetWorn(BagData::Instance->GetItem(kMiddle), EquipTip::FROM_BAG);
  ASSERT_TRUE(worn);
  EXPECT_EQ(worn->item_id, kLow);
}

// Only memories and the tiger's pieces come off again. Illusions of pets and wings open their page instead.
TEST(Tips, LetThePlayerWearEveryKindOfPiece) {
  constexpr int kGlove = 325, kMemory = 251, kWingMethod = 296, kMountMethod = 345, kTiger = 399,
                kPetLook = 347, kWingLook = 541;
  // The pieces belong to many features, so all game modules are loaded.
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  // High enough that neither level nor circle keeps a piece from being worn.
  player.SetAttr(CREATURE_LEVEL, 300);
  player.SetAttr(ACTOR_CIRCLE, 10);
  // The window of the loading scene has to be gone before tips are opened.
  g.Until([] { return SceneApi::GetSceneId() && !MapLoading::Instance->IsOpen(); });
  for (int item_id : {kGlove, kMemory, kWingMethod, kMountMethod, kTiger, kPetLook, kWingLook}) {
    SCOPED_TRACE(ItemData::GetItemName(item_id));
    Give(player, {{"id", item_id}, {"count", 2}});
    g.Advance(1);
    // Counted after the gift, as the bag may already have held some. Wearing one piece takes
    // exactly 1 from it.
    const int64_t had = g.Count(item_id);
    const ItemPtr item = BagData::Instance->GetItem(item_id);
    ASSERT_TRUE(item);
    TipApi::OpenItem(item, EquipTip::FROM_BAG);
    g.Advance(0.5);
    const char* window = Feature::IsOpenByDef("EquipTip") ? "EquipTip" : "ItemTip";
    auto node = [&](const char* name) { return ViewManager::GetView(window)->N(name); };
    EXPECT_NE(Game::Text(node("scrollText")).find("基础属性"), std::string::npos);
    g.Press(node("btnDo"));
    g.Advance(2);

    const EquipLine* line = EquipLine::Of(item);
    // Items without a line can't be worn; these are the two illusions, whose button leads to their
    // page.
    if (!line) {
      EXPECT_TRUE(Feature::IsOpenByDef(item_id == kPetLook ? "Pet#Illusion" : "Wing#Illusion"));
      continue;
    }
    EXPECT_EQ(g.Count(item_id), had - 1) << g.Notices();
    const int slot = line->GetSlots(*ItemData::GetItemConfig(item_id))[0];
    TipApi::OpenWorn(line->GetWorn(slot), slot);
    g.Advance(0.5);
    const std::string buttons = Game::Text(node("grpBtns"));
    // Compares two truths, so it fails both if the button is missing on a memory or tiger piece
    // and if it appears on another.
    EXPECT_EQ(buttons.find(L("Tip.BtnOff")) != std::string::npos, item_id == kMemory || item_id == kTiger)
        << buttons;
    ViewManager::Instance->CloseAllView();
  }
}

// Players can write links by hand.
TEST_F(TipTest, ALinkWithHugeNumbersOpensAsWell) {
  std::string link = "104:4:0:1:0:0";
  // Adds 26 fields to the first 6, which makes 32, each with the largest signed number of 32 bits.
  for (int field = 6; field < 32; ++field) link += ":2147483647";
  TipApi::OpenItem(RichTextUtil::ParseServerItemParam(link), EquipTip::FROM_NORMAL);
  g.Advance(0.5);
  EXPECT_TRUE(Feature::IsOpenByDef("EquipTip"));
}

}  // namespace
