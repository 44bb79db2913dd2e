/*
 * Plays the client against the local server: orders go in through the pages, EquipLine or
 * EquipCtrl, and results are read from DestinyCC, the pages and the player's attributes. Orders
 * and answers take game time, which the tests let pass with Advance. Some tests feed the client an
 * answer through Recv instead, which leaves the server's state as it was.
 */
#include "game/bag/bag_data.h"
#include "game/destiny/destiny_cc.h"
#include "game/equip/equip_ctrl.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "tests/game.h"
#include "ui/equip/tip_section.h"

using enum OBJ_ATTR::Key;

namespace {

struct DestinyTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "AvatarManager", "BrowseCtrl", "QianghuaCtrl", "DestinyCtrl", "WingCtrl"}};
  Player& player = g.UseRealm();
  DestinyCC& cc = *DestinyCC::Instance;
  DestinyTest() { g.Advance(2); }
  void Open(const char* page) {
    g.Open(page);
    g.Advance(0.5);
  }
  // Reads the client's copy, so a change shows only after the server's answer has come. An empty
  // place gives 0. Places run through both lines: 7 is the crown, a piece of the second line.
  int Worn(int slot, int place) {
    const ItemPtr item = cc.GetSlotData(slot).equip[size_t(place)];
    return item ? int(item->item_id) : 0;
  }
};

// Better pieces are worn automatically. Their marks are of four beasts with different levels.
TEST_F(DestinyTest, NoBetterPieceCostsPower) {
  constexpr int kSword = 101, kMarks = 16;
  EquipLine* line = EquipLine::OfView("Role#RoleInfoList#Intro");
  int changes = 0;
  for (int i = 0; i < 2 * kMarks; ++i) {
    // 7 and 16 have no common factor, so the 32 rounds meet each of the 16 marks twice, out of
    // order: 0, 7, 14, 5 and so on. Mark 7 gives beast 4 with attributes 2 and 3.
    const int mark = i * 7 % kMarks;
    const ItemPtr found = MakeItem(player, kSword);
    found->destiny = mark % 4 + 1;
    found->destiny_att1 = mark / 4 + 1;
    found->destiny_att2 = found->destiny_att1 % 4 + 1;
    PutIn(player, found);
    g.Advance(0.2);
    const ItemPtr sword = BagData::Instance->GetOneItemBySeries(found->series);
    const double power = player.attrs[ACTOR_BATTLE_POWER];
    if (const auto slot = line->Better(sword)) line->Wear(*slot, sword->series), ++changes;
    g.Advance(0.2);
    EXPECT_GE(player.attrs[ACTOR_BATTLE_POWER], power) << mark;
  }
  // If nothing were ever changed, the power checks above would prove nothing.
  EXPECT_GT(changes, 2);
  EXPECT_EQ(cc.GetSlotAddRate(200), 0) << "an unknown mark";
}

TEST_F(DestinyTest, StarsAreBoughtWithStones) {
  EXPECT_EQ(g.Remind("DestinyTurtle"), 1);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  Open("Destiny#Turtle");
  // The turtle starts at level 0, and each click up to 9 succeeds at once. At level 9, (9 + 1) %
  // 10 == 0 makes LevelUp hold back the first try.
  for (int level = 1; level <= 9; ++level) {
    g.Click("btnDo");
    g.Advance(0.5);
    EXPECT_EQ(cc.GetSlotLv(DestinyCC::Turtle), level);
  }
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  // The tenth star fails at first, and the button works again.
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(cc.GetSlotLv(DestinyCC::Turtle), 9);
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(cc.GetSlotLv(DestinyCC::Turtle), 10);
}

// A piece fits once the beast has reached its stage: level 20 is the second, 21 the third.
TEST_F(DestinyTest, PiecesWaitForTheStageOfTheirBeast) {
  const int third = 3753;
  Give(player, {{"id", third}, {"count", 1}});
  g.Advance(0.5);
  const ItemPtr piece = BagData::Instance->GetItem(third);
  EquipLine* line = EquipLine::Of(piece);
  // Has the fields of DestinyCmd::Raised: success, beast 1, level 20. Only the client's level
  // drops; the server's dragon stays at 21 and so accepts the piece later.
  g.Recv(ProtocolIDConst::Destiny, 2, Char(1), Char(1), Short(20));
  EXPECT_FALSE(line->Better(piece));
  Open("Destiny#Dragon");
  line->Choose(1);
  g.Advance(0.5);
  EXPECT_EQ(g.Item(g.Row("phList", 1)), 3752);
  EXPECT_EQ(g.Item(g.Row("phList", 3)), third);
  Feature::CloseViewByDef("DestinyEquip");
  g.Recv(ProtocolIDConst::Destiny, 2, Char(1), Char(1), Short(21));
  EXPECT_EQ(line->Better(piece), 1);
  line->Fly(piece);
  g.Advance(2);
  EXPECT_EQ(Worn(DestinyCC::Dragon, 1), third);
  line->Do(EquipLine::Act::Off, piece, 1);
  g.Advance(0.5);
  EXPECT_EQ(Worn(DestinyCC::Dragon, 1), 0);
  EXPECT_EQ(g.Count(third), 1);
}

TEST_F(DestinyTest, APieceMadeFromTheWornOneReplacesIt) {
  const int first = 3769;  // the crown of the dragon
  g.Wear(first);
  EXPECT_EQ(Worn(DestinyCC::Dragon, 7), first);
  Open("Destiny#GodCompound#Dragon");
  EXPECT_EQ(g.Text("labTarget"), "青龙神冠一阶");  // another first one
  // Selects the recipe that uses up the worn crown, instead of the one that makes another of the
  // first stage.
  g.Press(g.Row(g.Row("phAccordion", 1), 2));
  EXPECT_EQ(g.Text("labEquip"), "青龙神冠一阶");
  EXPECT_EQ(g.Text("labTarget"), "青龙神冠二阶");
  g.Click("btnDo");
  g.Advance(0.5);
  EXPECT_EQ(Worn(DestinyCC::Dragon, 7), first + 1);
  EXPECT_EQ(g.Count(first), 0);
}

// The dragon has a level, the turtle has none yet.
TEST_F(DestinyTest, BeastsRaiseTheEquipmentThatCarriesTheirMark) {
  auto wear_marked = [&](int beast) {
    const ItemPtr sword = MakeItem(player, 104);
    sword->destiny = beast;
    PutIn(player, sword);
    g.Advance(0.5);
    EquipCtrl::SendFitOutEquip(sword->series);
    g.Advance(0.5);
    return TipSection::Get(TipItem(sword, EquipTip::FROM_BAG)).GetText();
  };
  // The turtle goes first: at level 0 it raises nothing, so the power read next is a baseline. The
  // dragon's sword is the same item with another mark.
  EXPECT_EQ(wear_marked(DestinyCC::Turtle).find("玄武+"), std::string::npos);
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const std::string text = wear_marked(DestinyCC::Dragon);
  EXPECT_NE(text.find("青龙+("), std::string::npos);
  // Formatted values may bring their own plus sign, which the tip must drop because its text
  // already has one.
  EXPECT_EQ(text.find("+(+"), std::string::npos) << text;
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

TEST_F(DestinyTest, TheTipOfAPieceInTheBagCountsOnlyThatPiece) {
  const std::string text =
      TipSection::Get(TipItem(BagData::Instance->GetItem(3769), EquipTip::FROM_BAG)).GetText();
  EXPECT_NE(text.find("（1/6）"), std::string::npos) << text;
}

TEST_F(DestinyTest, ABetterPieceTurnsThePageToItsLine) {
  Open("Destiny#Dragon");
  const ItemPtr crown = BagData::Instance->GetItem(3769);
  EXPECT_EQ(g.Text("btnToggle"), "主件");
  // The crown belongs to the second line while the page shows the first, so the dot is on the
  // button that switches lines.
  EXPECT_TRUE(g.RedDot("btnToggle"));
  EquipLine::Of(crown)->Fly(crown);
  g.Advance(2);
  EXPECT_EQ(g.Text("btnToggle"), "副件");
  EXPECT_EQ(g.Item("phPos7"), 3769);
}

TEST_F(DestinyTest, OtherPlayersBeastsAreShown) {
  g.Browse("Browse#Advance#Dragon");
  EXPECT_EQ(g.Item("phPos1"), 3751);
  // Browsed pieces must not get into the player's own data.
  EXPECT_EQ(Worn(DestinyCC::Dragon, 1), 0);
  g.Recv(ProtocolIDConst::Destiny, 8, UInt(77), Char(0));  // a late answer about another player
  g.Advance(0.5);
  EXPECT_EQ(g.Item("phPos1"), 3751);
  // Browses another player while the page is open.
  Feature::FlushOpenByDef("Browse", 0, "player", {{"name", "白衣"}});
  g.Advance(1);
  // One request for each of the two players: a page that is already open must ask again when the
  // player changes.
  EXPECT_EQ(g.SentCount(ProtocolIDConst::Destiny, 8), 2);
}

TEST_F(DestinyTest, TheSetWindowOpensByBeast) {
  for (int beast = 1; beast <= 4; ++beast) {
    Feature::OpenFlushByDef("DestinySuit", 0, "param", {{"type", beast}});
    g.Advance(0.5);
    EXPECT_EQ(g.Row("phList", 1)["richTotal"].GetText().find(DestinyCC::GetName(beast) + "主件套装·1阶"), 0u);
    Feature::CloseViewByDef("DestinySuit");
  }
}

}  // namespace
