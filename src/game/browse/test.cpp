/*
 * Drives the browse windows against the local server and checks what they show for players,
 * townsfolk, made-up fighters and monsters. A test asks through BrowseApi, advances the game so
 * that the answer can arrive, then reads items and texts from the open view. Expected numbers for
 * townsfolk are those that Dress in realm.cpp hands out, so both have to change together. Stones
 * and dragon casting are read from their own controllers, which keep the shown player apart from
 * the user's own data.
 */
#include "game/ancient_rock/ancient_rock_cc.h"
#include "game/browse/browse_ctrl.h"
#include "game/zhu_long/zhu_long_cc.h"
#include "net/messages/system_7.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "realm/world.h"
#include "tests/game.h"
#include "tests/second_client.h"
#include "ui/equip/tip_section.h"

using enum OBJ_ATTR::Key;

namespace {

// player is taken from g, so g has to be declared first. The constructor advances once before a
// test sends its first request.
struct BrowseTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "AvatarManager", "BrowseCtrl", "DestinyCtrl", "WingCtrl", "AncientUpCtrl",
          "AncientRockCtrl", "ZhuLongCtrl"}};
  Player& player = g.UseRealm();
  BrowseTest() { g.Advance(1); }

  // Equips through the same message a client would send. The item has to be in the bag first,
  // because the message names it only by its series.
  static void Wear(SecondClient& who, int item_id) {
    const ItemPtr item = MakeItem(who.player, item_id);
    PutIn(who.player, item);
    CSFitOutEquip wear;
    wear.series = item->series;
    who.Send(wear);
  }
};

TEST_F(BrowseTest, ShowsTheEquipmentOfAnotherPlayer) {
  SecondClient other(player.server, "风清扬");
  Wear(other, 105);
  other.player.Get<Worn>().strengths.Set(1, 300);  // more than a byte holds
  BrowseApi::Show("风清扬", 0, 0);
  g.Advance(1);
  ASSERT_TRUE(Feature::IsOpenByDef("Browse#Equip#Base"));
  EXPECT_EQ(g.Item("phPos1"), 105);
  EXPECT_EQ(g.Item("phPos2"), 0);
  EXPECT_EQ(g.Text("labName"), "风清扬");

  // The God page is opened before the next request, so the answer has to fill a view that is
  // already open. 183 is the piece Dress puts in god slot 0.
  Feature::OpenViewByDef("Browse#Equip#God");
  g.Advance(1);
  BrowseApi::Show("紫烟", 0, 0);  // townsfolk have equipment, too
  g.Advance(1);
  EXPECT_EQ(g.Item("phPos1"), 183);

  Person& fighter = People::Add(player, 0, "剑无痕");  // of an arena
  // Without this flag Describe would not dress the fighter, and the last check would find no item.
  fighter.is_made_up = true;
  Feature::OpenViewByDef("Browse#Equip#Base");
  // Asks by id, the other way of lookup in Describe.
  BrowseApi::Show("", fighter.id, 0);
  g.Advance(1);
  EXPECT_EQ(g.Text("labName"), "剑无痕");
  EXPECT_TRUE(g.Item("phPos1"));
}

// A menu or a ranking may request players while the window is open.
TEST_F(BrowseTest, OtherRequestsDontChangeTheWindow) {
  std::vector<std::string> heard;
  auto ask = [&](const std::string& name) {
    BrowseApi::BrowsePlayer(name, 0, 0,
                            {Make<Life>(), [&](const Value& who) { heard.push_back(who["name"].Str()); }});
  };
  BrowseApi::Show("紫烟", 0, 0);
  g.Advance(1);
  // The same name is asked for twice with an unknown one between them. The server is silent about
  // the unknown one, so the second answer for the known name must reach its own callback and not
  // the one still waiting.
  ask("白衣");
  ask("nobody");
  ask("白衣");
  g.Advance(1);
  EXPECT_EQ(heard, (std::vector<std::string>{"白衣", "白衣"}));
  EXPECT_EQ(BrowseApi::GetName(), "紫烟");

  // This answer is made by hand, as the local server never sends one for an unknown name. It
  // reaches the callback still waiting from above, which makes two heard names three.
  SCBrowse late;
  late.name = "nobody";
  g.Advance(10);
  g.Recv(late);
  EXPECT_EQ(heard.size(), 3u) << "answers have no timeout";
}

TEST_F(BrowseTest, ShowsStonesAndDragonCastingOfTheirPieces) {
  const AncientRockCC& rocks = *AncientRockCC::Instance;
  BrowseApi::Show("紫烟", 0, 0);
  g.Advance(1);
  // Dress puts rock 1811 in slot 2, which is hole 2 of piece 1.
  EXPECT_EQ(rocks.GetStone({1, 2}, true)->item_id, 1811);
  // Hole 3 of the shown player is empty. The call without true reads the user's own stones, and
  // hole 1 must be empty there although the shown player has rock 499 in it.
  EXPECT_FALSE(rocks.GetStone({1, 3}, true) || rocks.GetStone({1, 1}));
  // Dress casts each place at level 2, so both the seal and the wing must report 2.
  EXPECT_EQ(ZhuLongCC::GetWorn({ZhuLongCC::Seal, 1}, true)->zhuLongLv, 2);
  g.Open("Browse#Advance#Wing");
  g.Advance(1);
  const ItemPtr wing = ZhuLongCC::GetWorn({ZhuLongCC::Wing, 1}, true);
  ASSERT_TRUE(wing);
  EXPECT_EQ(wing->zhuLongLv, 2);
}

// The piece is in the same slot as the sword of the player shown before.
TEST_F(BrowseTest, PiecesOfMonstersDontShowStonesOfPlayers) {
  BrowseApi::Show("紫烟", 0, 0);
  g.Advance(1);
  // Looks for the icon of rock 1811 in the tip of a piece in slot 0. Item and slot are the same in
  // both calls, so only the origin of the tip can make the difference.
  const auto tells = [](EquipTip::FromView from) {
    const std::string text = TipSection::Get(TipItem(ItemData::ToItem(184), from, {{"slot", 0}})).GetText();
    return text.find(ResPath::GetItem(ItemData::GetItemConfig(1811)->icon)) != std::string::npos;
  };
  EXPECT_TRUE(tells(EquipTip::FROM_BROWSE_ROLE));
  EXPECT_FALSE(tells(EquipTip::FROM_BROWSE_MONSTER));
}

TEST_F(BrowseTest, ShowsTheEquipmentOfMonsters) {
  MonsterVo chief;
  chief.monster_id = 8;
  chief.name = "山贼头目";
  BrowseApi::ShowMonster(chief);
  g.Advance(1);
  EXPECT_EQ(g.Item("phPos1"), 104);
  // The tip has to know that it was opened from a monster, since that origin keeps the stones of
  // players out of it.
  g.Press("phPos1");
  EXPECT_EQ(ViewKey("EquipTip")->view_data["from"].Int(), EquipTip::FROM_BROWSE_MONSTER);
  g.Open("BrowseMonster#Equip#God");
  std::vector<int> rare;
  for (int place = 11; place <= 14; ++place) rare.push_back(g.Item({"phPos", place}));
  EXPECT_EQ(rare, (std::vector{213, 219, 215, 221})) << "a crown and a cloak, a hairpin and a drum";
  g.Open("BrowseMonster#Equip#TuLong");
  EXPECT_EQ(g.Item("phPos5"), 438);
  EXPECT_EQ(g.Item("phPos12"), 163) << "the heart of a dragon, beside it";
  g.Open("BrowseMonster#Equip#YuanShen");
  g.Advance(0.5);
  EXPECT_EQ(g.Item("phPos6"), 518);  // a helmet
  EXPECT_FALSE(BrowseApi::CheckIsBrowseMonster(1));

  // Gives monster 7 nothing but base equipment, so the page for another kind must refuse to open.
  // The entry has to be set before ShowMonster.
  Cfg("MonsterEquip")["monsterList"].Set(7, Value{{"base", 1}});
  chief.monster_id = 7;
  BrowseApi::ShowMonster(chief);
  EXPECT_FALSE(ViewManager::CanOpen("BrowseMonster#Equip#TuLong")) << "it has nothing of that";
}

}  // namespace
