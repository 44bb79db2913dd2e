/*
 * Plays the wardrobe through a client and the local server together: tests press buttons or call
 * the controllers, let time pass, and then compare what the client believes with the attributes
 * that the server has set. DressTest runs with only the bag and the wardrobe, while the Wardrobe
 * test loads all modules, because it needs equipment of other lines. Messages take time to arrive,
 * so a request sent directly is followed by g.Advance before anything is expected. Some tests
 * change shared tables, stub a port or feed in a message of the server to reach cases that
 * ordinary play wouldn't bring about quickly.
 */
#include "boot/modules.h"
#include "game/bag/bag_data.h"
#include "game/dress/commands.h"
#include "game/dress/dress_cc.h"
#include "game/dress/dress_footprint_cc.h"
#include "game/dress/types.h"
#include "game/popup/api.h"
#include "game/real_ancient/api.h"
#include "realm/bag.h"
#include "realm/forge.h"
#include "tests/earned.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

namespace {

// Each names an item and the request that uses it up. 14921, for instance, raises part 1 of look
// 11 of kind 1.
const Earned look{Owns(Item(14871, 1)), DressCmd::kRaise, 1, 1};
const Earned part{Owns(Item(14921, 1)), DressCmd::kRaise, 1, 11, 1};
const Earned footprint{Owns(Item(14911, 1)), FootprintCmd::kRaise, 1, 1};

struct DressTest : testing::Test {
  // Must stay the first member: members are initialized in this order, and the player and the
  // controller below come from the running game.
  Game g{{"BagCtrl", "DressCtrl"}};
  Player& player = g.UseRealm();
  DressCC& cc = *DressCC::Instance;
  DressTest() { g.Advance(1); }
};

TEST_F(DressTest, OtherPlayersSeeTheLooksActivatedAndChosen) {
  SecondClient other(player.server, "风清扬");
  // Counts the attribute changes that reached the second client, so a rise proves that the look
  // was passed on and not just set for the player.
  auto seen = [&] { return other.Count(0, SCEntityAttrChange().cmd_id); };
  const double plain = player.attrs[ACTOR_WEAPON_APPEARANCE], power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open("Dress#Weapon");
  EXPECT_EQ(g.Text("labTitle"), "青莲幻武");
  int before = seen();
  g.Press("btnDo");
  EXPECT_GT(seen(), before);
  const double look = player.attrs[ACTOR_WEAPON_APPEARANCE];
  EXPECT_NE(look, plain);
  // Models come in blocks of 24, and the remainder is the class. Another look may change the block
  // but not the remainder.
  EXPECT_EQ(int(look) % 24, int(plain) % 24) << "its class holds it";
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  for (int star = 1; star <= 2; ++star) g.Press("btnDo");
  EXPECT_EQ(cc.GetLevel(DressCC::Weapon, 1), 3);

  // Choosing a look again hides it. A new weapon doesn't.
  g.Open("Dress#Setting");
  g.Press(g.Row("phKinds", 1));
  const Node chosen = g.Row(g.Row(g.Row("phKinds", 1), 1)["phGrid"], 1);
  EXPECT_TRUE(chosen["imgShown"].IsVisible());
  // Puts on a weapon one block higher while the look is chosen. The look has to keep covering it.
  WearLook(player, ACTOR_WEAPON_APPEARANCE, int(plain) + 24);
  EXPECT_EQ(player.attrs[ACTOR_WEAPON_APPEARANCE], look);
  before = seen();
  g.Press(chosen);
  EXPECT_GT(seen(), before);
  // Without the look, the weapon put on in the meantime appears, not the one from the start of the
  // test.
  EXPECT_EQ(player.attrs[ACTOR_WEAPON_APPEARANCE], plain + 24);
  EXPECT_EQ(cc.GetShowing(DressCC::Weapon), 0);
}

TEST_F(DressTest, FurtherPressesOnActivateTakeNoFurtherCopy) {
  for (auto [page, item] : {std::pair{"Dress#Weapon", 14871}, {"Dress#Ext#Footprint", 14911}}) {
    g.Open(page);
    const int64_t copies = g.Count(item);
    // Slow answers open a gap between press and reply. Three presses fall before the reply, after
    // it but before the page has caught up, and at the start, yet just one copy may go.
    g.is_slow = true;
    g.Click("btnDo");
    g.Advance(0.2);
    g.Tap(g.N("btnDo"));  // before the answer
    g.is_slow = false;
    g.Advance(0.1);
    g.Tap(g.N("btnDo"));  // before the page shows it
    g.Advance(0.5);
    EXPECT_EQ(g.Count(item), copies - 1) << page;
  }
}

TEST_F(DressTest, TwoLooksAreOnlyShownTogether) {
  Give(player, {{"type", 0}, {"id", 14876}, {"count", 1}});
  Give(player, {{"type", 0}, {"id", 14886}, {"count", 1}});
  // Activates the same id for both kinds. The server keeps a separate choice for each kind, so it
  // is the controller that has to hide and show the pair together.
  for (int type : {DressCC::Weapon, DressCC::Fashion}) cc.SendLevelup(type, DressCC::QiTianId);
  g.Advance(1);
  cc.SetSetting(DressCC::Weapon, DressCC::QiTianId);  // hides the look that its activation has shown
  g.Advance(1);
  EXPECT_EQ(cc.GetShowing(DressCC::Weapon), 0);
  EXPECT_EQ(cc.GetShowing(DressCC::Fashion), 0);
  cc.SetSetting(DressCC::Fashion, DressCC::QiTianId);
  g.Advance(1);
  EXPECT_EQ(cc.GetShowing(DressCC::Weapon), DressCC::QiTianId);
}

// A look has the lowest level of its parts, and can be shown once all are activated.
TEST_F(DressTest, ALookNeedsAllItsParts) {
  constexpr int kLook = 11, kFirst = 14921, kParts = 4;
  const double plain = player.attrs[ACTOR_WEAPON_APPEARANCE];
  Give(player, {{"type", 0}, {"id", kFirst + 3}, {"count", 1}});
  g.Advance(1);
  g.Open("Dress#Weapon");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // Before each press the look is still at level 0 and unseen, even with three parts done. Only
  // after the loop may it be at level 1.
  for (int part = 1; part <= kParts; ++part) {
    EXPECT_EQ(cc.GetLevel(DressCC::Weapon, kLook), 0);
    EXPECT_EQ(player.attrs[ACTOR_WEAPON_APPEARANCE], plain);
    // The items of the parts have consecutive ids, so part 3 is opened with 14923.
    Feature::OpenFlushByDef("Dress#Weapon", 0, "select", {{"id", kFirst + part - 1}});
    g.Advance(1);
    EXPECT_FALSE(g.Visible("btnDo"));
    g.Press({"phPos", part});
    EXPECT_TRUE(g.RedDot("btnDo"));
    g.Press("btnDo");
    ViewManager::Instance->CloseAllView();
    EXPECT_EQ(cc.GetPartLevel(DressCC::Weapon, kLook, part), 1);
  }
  EXPECT_EQ(cc.GetLevel(DressCC::Weapon, kLook), 1);
  EXPECT_NE(player.attrs[ACTOR_WEAPON_APPEARANCE], plain);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  // Asks for the looks again: the list that the server sends must agree with what the single
  // raises have told.
  cc.SendQuery(DressCC::Weapon);
  g.Advance(0.5);
  EXPECT_EQ(cc.GetPartLevel(DressCC::Weapon, kLook, kParts), 1);
}

// The page has places for four, so nobody could raise a fifth one.
TEST_F(DressTest, AFifthPartDoesNotKeepALookIncomplete) {
  Value parts = GetDressAttrCfg(DressCC::Weapon, 11)["allPos"];
  // Changes the table that GetLowestPart reads itself, not a copy. If the fifth part counted, its
  // missing level would keep the result at 0 in the last check.
  parts.Set(5, parts[4].Copy());
  List<int> levels;
  for (int part = 1; part <= 4; ++part) {
    EXPECT_EQ(GetLowestPart(DressCC::Weapon, 11, levels), 0);
    levels.Set(part, 1);
  }
  EXPECT_EQ(GetLowestPart(DressCC::Weapon, 11, levels), 1);
}

// Nothing is listed then.
TEST_F(DressTest, BeforeTheServerOpensPressesOnPartsDoNothing) {
  g.Day(-1);
  g.Open("Dress#Weapon");
  g.Press("phPos1");
  EXPECT_FALSE(Feature::IsOpenByDef("DressPartLevelup"));
}

TEST_F(DressTest, TheServerRefusesLooksThatTheRoleLacks) {
  const double plain = player.attrs[ENTITY_MODEL_ID];
  // The role doesn't own this one, so the server just repeats its present choice, 0, and leaves
  // the model alone.
  cc.SetSetting(DressCC::Fashion, 3);
  g.Advance(1);
  EXPECT_EQ(player.attrs[ENTITY_MODEL_ID], plain);
  EXPECT_EQ(cc.GetShowing(DressCC::Fashion), 0);
}

TEST_F(DressTest, ALookMayEnd) {
  g.Open("Dress#Ext#Hoop");
  g.Press("btnDo");
  // The five characters of this label take three bytes each in UTF-8, hence 15.
  EXPECT_EQ(g.Text("richTime").substr(0, 15), "剩余时间：");
  EXPECT_EQ(player.attrs[ACTOR_HOOP_APPEARANCE], 1);
  // Stands in for the server's message about a raise: look 1 at level 1, with 5 seconds left. The
  // client mustn't ask after 4 seconds, and must have asked exactly once after 7.
  g.Recv(ProtocolIDConst::Dress, 2, UChar(DressCC::Hoop), UChar(1), UChar(1), UInt(5));
  const int asked = g.SentCount(ProtocolIDConst::Dress, 3);
  g.Advance(4);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Dress, 3), asked);
  g.Advance(3);
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Dress, 3), asked + 1) << "whether it is still there";
}

TEST_F(DressTest, TheLastWingsComeWithAllOthers) {
  // The fifth wings are still at level 0 before each of the four raises. No item is given for
  // them, so their level can only come from the fourth.
  for (int id = 1; id <= 4; ++id) {
    EXPECT_EQ(cc.GetLevel(DressCC::Wing, 5), 0);
    Give(player, {{"type", 0}, {"id", 14890 + id}, {"count", 1}});
    cc.SendLevelup(DressCC::Wing, id);
    g.Advance(0.5);
  }
  EXPECT_EQ(cc.GetLevel(DressCC::Wing, 5), 1);
}

TEST_F(DressTest, FootprintsRiseAndAreLeft) {
  const DressFootprintCC& prints = *DressFootprintCC::Instance;
  g.Open("Dress#Ext#Footprint");
  for (int level = 1; level <= 3; ++level) g.Press("btnDo");
  EXPECT_EQ(prints.GetLevel(1), 3);
  EXPECT_EQ(player.attrs[ACTOR_FOOT_APPEARANCE], 1);
  g.Press("checkWear");
  EXPECT_FALSE(prints.IsWear(1));
  EXPECT_EQ(player.attrs[ACTOR_FOOT_APPEARANCE], 0);
  // Level 1 has no star, then they run from 1 to 5 over and over: level 6 shows five, level 7
  // starts again with one, and 21 ends a round.
  for (auto [level, stars] : {std::pair{1, 0}, {6, 5}, {7, 1}, {21, 5}})
    EXPECT_EQ(DressFootprintCC::GetShowStar(level), stars) << level;
}

// Equipment of other lines can be shown, too.
TEST(Wardrobe, ShowsPiecesOfOtherLines) {
  Game g{AllModules().game};
  Player& player = g.UseRealm();
  g.Advance(2);
  DressCC& cc = *DressCC::Instance;
  EXPECT_TRUE(cc.GetSettingCfg(DressCC::Weapon).Empty());
  for (const Value& group : Cfg("CLIENT_DRESS_CFG")["dressSetting"])
    for (const Value& entry : group["items"]) {
      // Entries may do without an item, but one that is named must exist in the item table.
      const int64_t item = entry["item_id"].Int();
      EXPECT_TRUE(!item || !ItemData::GetItemName(int(item)).empty()) << item;
    }
  for (const char* page : {"FlyUp#Common", "FlyUp#Equip"}) {  // the first level, and the sword that it allows
    g.Open(page);
    g.Press("btnDo");
  }
  const Value sword = cc.GetSettingCfg(DressCC::Weapon)[1];
  ASSERT_TRUE(sword);
  const double before = player.attrs[ACTOR_WEAPON_APPEARANCE];
  // The sword isn't in the wardrobe, so the server accepts it only because the role has the
  // attributes of its line.
  cc.SetSetting(DressCC::Weapon, int(sword["id"].Int()));
  g.Advance(0.5);
  EXPECT_NE(player.attrs[ACTOR_WEAPON_APPEARANCE], before);
}

// Real-ancient pieces have a look for each range of levels.
TEST_F(DressTest, AChoiceMayNeedARangeOfLevels) {
  constexpr int kAncient = 203;
  // The loop copies the handle and not the row, so Set reaches the table that GetSettingCfg reads.
  for (Value entry : Cfg("CLIENT_DRESS_CFG")["dressSetting"][DressCC::Weapon]["items"])
    if (entry["id"].Int() == kAncient) entry.Set("subRang", Value::List({3, 5}));
  // Both ends of the range belong to it: 3 and 5 offer the piece, 2 and 6 don't.
  for (auto [level, count] : {std::pair{2, 0}, {3, 1}, {5, 1}, {6, 0}}) {
    g.Stub(RealAncient::GetVo, [level](int) { return level; });
    EXPECT_EQ(cc.GetSettingCfg(DressCC::Weapon).Count(), count) << level;
  }
}

// The first copy of a part activates it; when it is announced, the bag hasn't counted it yet.
TEST_F(DressTest, ANewPartIsAnnounced) {
  constexpr int kPart = 14922;
  int64_t told = 0;
  g.Stub(PopupApi::ShowNewEquip, [&](const ItemPtr& item) { told = item->item_id; });
  Give(player, {{"type", 0}, {"id", kPart}, {"count", 1}});
  g.Advance(1);
  EXPECT_EQ(told, kPart);
}

TEST_F(DressTest, TellsHowToGetASpecialLook) {
  g.Open("Dress#Wing");
  g.Press(g.Row("phLooks", 5));
  // The panel for the highest level must stay hidden for a look without any level, and the hint to
  // collect the others takes its place.
  EXPECT_FALSE(g.Visible("panelMax")) << "it isn't activated at all";
  EXPECT_EQ(g.Text("labLack"), "集齐其他外观后自动激活");
}

}  // namespace
