/*
 * Plays refining through its windows in a test game with a realm as the server, then compares
 * pieces, item counts and texts. Most cases run twice, and the parameter picks the line together
 * with a slot and a quench stone that belong to it. Where a case changes a piece in the realm
 * directly, the client doesn't learn of it by itself, so the case may also have to send the
 * matching message. Advance lets time pass for replies and popups.
 */
#include "engine/scene/touch.h"
#include "game/ancient/api.h"
#include "game/ancient_advance/refine_cc.h"
#include "game/bag/api.h"
#include "game/bag/bag_data.h"
#include "realm/bag.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_line.h"

using enum OBJ_ATTR::Key;

namespace {

// Runs for both lines, with the piece that a new role wears. It has level 2.
struct RefineTest : testing::TestWithParam<int> {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "SupremeCtrl", "AncientAdvanceCtrl", "SupremeAdvanceCtrl"}};
  // Taken from `g`, which therefore has to be declared first.
  Player& player = g.UseRealm();
  const RefineLine& line = RefineLine::GetAll()[size_t(GetParam())];
  const int slot = GetParam() ? 10 : 8, quench_stone = GetParam() ? 1304 : 1302;
  RefineTest() { g.Advance(1); }
  // The realm's piece, by reference, so that a test can rewrite its level and rows. What the
  // client knows is read through RefineCC::GetPiece.
  ItemPtr& Piece() { return GetParam() ? player.Get<Worn>().supreme[slot] : player.Get<Worn>().gods[slot]; }
};
INSTANTIATE_TEST_SUITE_P(Lines, RefineTest, testing::Values(0, 1));

TEST_P(RefineTest, EachLevelAddsARowAndRowsCanBeRemade) {
  double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Open(line.name + "#Psychic");
  // Three presses lead from level 2 to level 5, which gives the five rows needed below.
  for (int level = 3; level <= 5; ++level) {
    g.Press("btnDo");
    EXPECT_EQ(int(Piece()->fuseLv), level);
    // std::exchange hands out the power before this level and stores the new one for the next
    // round.
    EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], std::exchange(power, player.attrs[ACTOR_BATTLE_POWER]));
  }
  // Known values, so that the end of the test can tell whether these rows were kept.
  Piece()->attr[0] = {.index = 1, .star = 3};
  Piece()->attr[1] = {.index = 2, .star = 4};
  g.Open(line.name + "#Quench");
  const int64_t stones = g.Count(quench_stone);
  // The first four taps lock their rows. The fifth would leave none unlocked and brings the notice
  // instead.
  for (int row = 1; row <= 5; ++row) g.Press({"phPos", row});
  EXPECT_EQ(g.Notices(), "至少需要保留一条未锁定的属性");
  g.Press("btnDo");
  // The unlocked fifth row is random. If it happens to be perfect, a question comes first and has
  // to be confirmed.
  if (g.HasDialog()) g.Dialog().Ok(), g.Advance(0.5);
  // Five rows cost 7, and each of the four locks adds 2, so 15 stones are spent.
  EXPECT_EQ(g.Count(quench_stone), stones - 7 - 4 * 2);
  EXPECT_EQ(Piece()->attr[0].star, 3);
  EXPECT_EQ(Piece()->attr[1].index, 2);
}

// A popup can put it on while the page is open, and it stands first in the list.
TEST_P(RefineTest, AnotherPieceDoesNotTakeThePlaceOfTheSelectedOne) {
  const int other = GetParam() ? 318 : 184;
  Give(player, {{"id", other}, {"count", 1}});
  g.Advance(0.5);
  g.Open(line.name + "#Quench");
  const std::string selected = g.Text("labPiece");
  const ItemPtr item = BagData::Instance->GetItem(other);
  // Worn without using the open page, as a popup would do it.
  EquipLine::Of(item)->Wear(GetParam(), item->series);
  g.Advance(0.5);
  // With only one piece in the group, the label couldn't change and the next check would prove
  // nothing.
  EXPECT_GT(UpgradeLine::Find(line.name + "#Quench")->GetNext(GetParam() + 1).size(), 1u);
  EXPECT_EQ(g.Text("labPiece"), selected);
}

// The player must be able to read new rows before he replaces them.
TEST_P(RefineTest, HoldingTheButtonRepeatsOnlyLevels) {
  // Presses a point inside the button for two seconds. The touch ends as Canceled, so that letting
  // go doesn't count as a click.
  auto hold = [this](const std::string& page) {
    g.Open(line.name + "#" + page);
    g.Advance(1);
    const Point at = g.N("btnDo").As()->convertToWorldSpace({40, 20});
    Engine::Get<TouchRouter>().Handle(XuiTouchEventType::Began, 0, at);
    g.Advance(2);
    Engine::Get<TouchRouter>().Handle(XuiTouchEventType::Canceled, 0, at);
  };
  const int level = int(Piece()->fuseLv);
  hold("Psychic");
  // A single click would give one level; from level 2 the piece must get to at least 5.
  EXPECT_GT(int(Piece()->fuseLv), level + 2);
  const int64_t stones = g.Count(quench_stone);
  hold("Quench");
  // Neither stones are spent nor a question asked, so holding has not started a remake.
  EXPECT_EQ(g.Count(quench_stone), stones);
  EXPECT_FALSE(g.HasDialog());
}

// The bag changes before the new rows arrive.
TEST_P(RefineTest, ASecondPressWaitsForTheRowsOfTheFirst) {
  UpgradeLine& quenches = *UpgradeLine::OfView(line.name + "#Quench");
  const Upgrade up = quenches.GetNext(GetParam() + 1).at(0);
  const int64_t stones = g.Count(quench_stone);
  quenches.Do(up, false);
  // Stands for the notice of the spent stones, which must not make the second Do possible while
  // the rows are still on their way.
  Object::Fire(BagApi::BAG_ITEM_CHANGE, std::make_shared<BagApi::BagChangeNotice>());
  quenches.Do(up, false);
  g.Advance(0.5);
  // Two rows cost 4 stones, so exactly one remake was paid.
  EXPECT_EQ(g.Count(quench_stone), stones - 4);
}

TEST_P(RefineTest, AsksBeforeItReplacesPerfectRows) {
  const int state = line.cmds.state.cmd_id;
  RefineCC& cc = *RefineCC::OfView(line.name);
  Piece()->fuseLv = 1;
  Piece()->attr = {{.index = 1, .star = 10}};
  // Tells the client the same state that was just written into the realm: level 1 and a single row
  // with index 1 and star 10.
  g.Recv(ProtocolIDConst::Ancient, state, Body(UChar(slot), UChar(1), UChar(1), UChar(1), UChar(10)));
  g.Open(line.name + "#Quench");
  const int64_t stones = g.Count(quench_stone);
  g.Press("btnDo");
  g.Dialog().Cancel();
  g.Advance(0.5);
  // After Cancel both the stones and the perfect row must be untouched.
  EXPECT_EQ(g.Count(quench_stone), stones);
  EXPECT_EQ(cc.GetPiece(slot)->attr[0].star, 10);
  g.Press("btnDo");
  g.Dialog().Ok();
  g.Advance(0.5);
  // One row without locks costs 3.
  EXPECT_EQ(g.Count(quench_stone), stones - 3);
}

TEST_P(RefineTest, EqualMaterialsAreSummedUp) {
  const Value price = line.GetQuenchCost(slot, 4, 2);
  EXPECT_EQ(price.Count(), 1u);
  EXPECT_EQ(price[1]["count"].Int(), 10);
  // Asked after the price with locks: if that call had written into the table, this would be 10
  // instead of 6.
  EXPECT_EQ(line.GetQuenchCost(slot, 4, 0)[1]["count"].Int(), 6) << "the table stays as it is";
  // A piece without rows has no price, so the result is nil.
  EXPECT_FALSE(line.GetQuenchCost(slot, 0, 0));
}

TEST_P(RefineTest, ABetterPieceTakesOverTheRefinement) {
  // Only the equipment of gods is tested here.
  if (GetParam()) return;
  Give(player, {{"id", 195}, {"count", 1}});
  g.Advance(0.5);
  Ancient::SendDressReq(slot, BagData::Instance->GetItem(195)->series);
  g.Advance(0.5);
  EXPECT_EQ(int(Ancient::GetSlotData(slot)->fuseLv), 2);
  // Piece 196 is in the bag with level 0, so the level has moved to the new piece and wasn't
  // copied.
  EXPECT_EQ(int(BagData::Instance->GetItem(196)->fuseLv), 0);
}

// The material in `select` also chooses between the two groups of the window.
TEST(Refine, AnnouncesTheFirstPieceThatCanBeRefined) {
  Game g{{"BagCtrl", "EquipCtrl", "DefaultCC", "AncientAdvanceCtrl", "PopupCtrl"}};
  Player& player = g.UseRealm();
  constexpr int kSlot = 22, kBlade = 426, kCrystal = 547;
  g.Advance(3);
  // No announcement may be open yet, or the text below could come from an earlier one.
  EXPECT_FALSE(Feature::IsOpenByDef("SysOpen"));
  Give(player, {{"id", kBlade}, {"count", 1}});
  g.Advance(0.5);
  Ancient::SendDressReq(kSlot, BagData::Instance->GetItem(kBlade)->series);
  g.Advance(3);
  EXPECT_TRUE(g.Text("labDesc").starts_with("屠龙淬炼"));
  g.Press("btnSure");
  // Gives the blade level 1 and one row, since a piece without rows has nothing to remake.
  g.Recv(ProtocolIDConst::Ancient, 11, Body(UChar(kSlot), UChar(1), UChar(1), UChar(1), UChar(3)));
  Feature::OpenFlushByDef("AncientAdvance#Quench", 0, "select", {{"id", kCrystal}});
  g.Advance(1);
  EXPECT_EQ(g.Text("labPiece"), ItemData::GetItemName(kBlade));
}

TEST_P(RefineTest, TipsShowRefinement) {
  const RefineCC& cc = *RefineCC::OfView(line.name);
  const std::string text =
      TipSection::Get(TipItem(cc.GetPiece(slot), EquipTip::FROM_BAG_EQUIP, {{"slot", slot}})).GetText();
  EXPECT_NE(text.find("通灵·2级"), text.npos) << text;
  // The text comes from the attributes of the slot's level, so each line has its own.
  EXPECT_NE(text.find(GetParam() ? "至尊剑属性" : "+900"), text.npos) << text;
}

}  // namespace
