/*
 * Plays the feathers through their windows and checks what YuHuaCC makes of them. Some tests press
 * buttons and let the local realm answer; others feed server messages, mostly through Set, to
 * reach a state at once. Grades reach the worn pieces with a delay, so Set advances the time as
 * well.
 */
#include "game/bag/bag_data.h"
#include "game/yuhua/yuhua_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;
using State = YuHuaCC::State;

namespace {

constexpr int kSystem = ProtocolIDConst::GodFurnace;

struct YuHuaTest : testing::Test {
  Game g{
      {"BagCtrl", "EquipCtrl", "AvatarManager", "BrowseCtrl", "DestinyCtrl", "YuHuaCtrl", "GodFurnaceCtrl"}};
  Player& player = g.UseRealm();
  YuHuaCC& cc = *YuHuaCC::Instance;
  YuHuaTest() { g.Advance(2); }
  void Set(int slot, int stars, int nodes) {
    // The messages go straight to the client, so the realm's own counts stay behind. Half a second
    // covers the 0.1 that MarkSoon waits.
    g.Recv(kSystem, 24, UChar(slot), Short(stars));
    g.Recv(kSystem, 25, UChar(slot), UChar(nodes));
    g.Advance(0.5);
  }
};

TEST_F(YuHuaTest, StarsOpenNodesWhichGradeTheWornPieces) {
  g.Open("GodFurnace#YuHua#Dragon");
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  for (int star = 1; star <= 2; ++star) g.Press("btnDo");
  EXPECT_EQ(cc.GetVo(YuHuaCC::Dragon).star, 2);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);

  g.Press("phPos1");
  g.Press("btnDo");
  EXPECT_EQ(g.Text("btnDo"), "关 闭");
  g.Press("btnDo");
  // The second node belongs to a place, which is still empty.
  g.Press("phPos2");
  EXPECT_EQ(g.Item("phNext"), 3751);
  g.Press("btnDo");
  // The count is still 1: with an empty place the press activates nothing.
  EXPECT_EQ(cc.GetVo(YuHuaCC::Dragon).activeNum, 1);
  g.Wear(3751);
  EXPECT_FALSE(g.Visible("richWay"));
  g.Press("btnDo");
  EXPECT_EQ(cc.GetActivatedGrade(YuHuaCC::Dragon, 1), 1);
  EXPECT_EQ(YuHuaCC::GetRelatedEquip(YuHuaCC::Dragon, 1)->yuhua, 1);
}

TEST_F(YuHuaTest, OnlyTheLastTwelveNodesCount) {
  struct Case {
    int nodes, pos, grade;
  };
  // With 15 nodes the last twelve are 4 to 15: place 1 has node 14, grade 2, and place 2 still
  // node 4, grade 1. There is no place 7, hence 0.
  for (const auto& [nodes, pos, grade] :
       {Case{0, 1, 0}, {5, 2, 1}, {5, 3, 0}, {15, 1, 2}, {15, 2, 1}, {24, 6, 2}, {24, 7, 0}}) {
    Set(YuHuaCC::Wing, 60, nodes);
    EXPECT_EQ(cc.GetActivatedGrade(YuHuaCC::Wing, pos), grade) << nodes << " nodes, place " << pos;
  }
}

TEST_F(YuHuaTest, NodesAreDoneInTheirOrder) {
  Set(YuHuaCC::Dragon, 1, 1);
  EXPECT_EQ(cc.GetActiveState(YuHuaCC::Dragon, 1), State::Done);
  EXPECT_EQ(cc.GetActiveState(YuHuaCC::Dragon, 2), State::NeedsPiece);
  EXPECT_EQ(cc.GetActiveState(YuHuaCC::Dragon, 3), State::NeedsOthers);
  Set(YuHuaCC::Dragon, 1, 2);
  EXPECT_EQ(cc.GetActiveState(YuHuaCC::Dragon, 3), State::NeedsStar);
  Set(YuHuaCC::Dragon, 3, 2);
  EXPECT_EQ(cc.GetActivatePage(YuHuaCC::Dragon), 1);
  // Twelve done leads to node 13 and so to page 2. After node 48 no row follows, so the page stays
  // at 4 and nothing can be activated.
  Set(YuHuaCC::Dragon, 60, 12);
  EXPECT_EQ(cc.GetShowPage(YuHuaCC::Dragon), 2);
  Set(YuHuaCC::Dragon, 60, 48);
  EXPECT_EQ(cc.GetShowPage(YuHuaCC::Dragon), 4);
  EXPECT_EQ(cc.GetActivatePage(YuHuaCC::Dragon), 0);
}

TEST_F(YuHuaTest, FeathersBecomeGoldenOnes) {
  const int gold = 14169;  // of the dragon
  g.Open("GodFurnace#YuHua#Mix");
  g.Press("btnDo");
  EXPECT_EQ(g.Notices(), "需要魂印羽化达到10星");
  while (cc.GetVo(YuHuaCC::Dragon).star < 10) {
    const int before = cc.GetVo(YuHuaCC::Dragon).star;
    cc.SendUp(YuHuaCC::Dragon);
    g.Advance(0.5);
    // An unchanged star means that the feathers have run out, so more are given.
    if (cc.GetVo(YuHuaCC::Dragon).star == before) Give(player, {{"id", 14163}, {"count", 100}});
  }
  Give(player, {{"id", 14163}, {"count", 100}});
  g.Advance(3);
  EXPECT_EQ(g.Remind("YuHuaMix"), 1);
  Feature::CloseViewByDef("GodFurnace");
  g.Advance(0.5);
  g.Open("GodFurnace#YuHua#Mix");
  EXPECT_EQ(g.Text("labTarget"), "青龙金羽");
  g.Press("btnAdd");
  g.Press("btnDo");
  EXPECT_EQ(g.Count(gold), 2);
}

TEST_F(YuHuaTest, ShowsTheGradesOfAnotherPlayer) {
  // Without this condition BrowsePlayer returns before it sends a request, and no grades would
  // arrive.
  g.Cond("CondId557", true);
  g.Browse("Browse#Advance#Dragon");
  EXPECT_EQ(EquipLine::OfView("Browse#Advance#Dragon")->GetWorn(1)->yuhua, 2);
  EXPECT_EQ(EquipLine::OfView("Browse#Advance#Dragon")->GetWorn(2)->yuhua, 1);
  EXPECT_EQ(cc.GetVo(YuHuaCC::Dragon).star, 0);
}

TEST_F(YuHuaTest, SlotsMissingInAListStayUnchanged) {
  Set(YuHuaCC::Tiger, 3, 1);
  // The list holds one slot: 2 stars, 0 nodes.
  g.Recv(kSystem, 23, UChar(1), Short(2), Char(0));
  EXPECT_EQ(cc.GetVo(YuHuaCC::Seal).star, 2);
  EXPECT_EQ(cc.GetVo(YuHuaCC::Tiger).star, 3);
}

}  // namespace
