/*
 * Plays supreme equipment and its vein through their windows, with a realm that answers the
 * requests, and checks worn pieces, counts of items, power and notices. Most steps go through a
 * button or a gift and let time pass before the result is read. Where a certain state is needed at
 * the start, a server message is handed straight to the client instead.
 */
#include "game/bag/bag_data.h"
#include "game/popup/api.h"
#include "game/supreme/supreme_cc.h"
#include "game/supreme/supreme_vein_cc.h"
#include "realm/bag.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// The game has to stay the first member: members are set up in order of declaration, and the
// references below it need the modules that it starts.
struct SupremeTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "RecycleCtrl", "DefaultCC", "SupremeCtrl"}};
  Player& player = g.UseRealm();
  SupremeCC& cc = *SupremeCC::Instance;
  SupremeVeinCC& vein = *SupremeVeinCC::Instance;
  const EquipLine& line = *EquipLine::OfView("Role#RoleInfoList#Supreme");
  SupremeTest() { g.Advance(1); }
};

TEST_F(SupremeTest, PiecesAreExchangedWornAndMadeBetter) {
  double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Wear(317);
  // The exchange returns the old power and stores the new one, so each later check compares with
  // the step just before it.
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], std::exchange(power, player.attrs[ACTOR_BATTLE_POWER]));
  g.Open("Supreme#Mix");
  g.Press("phUp1");
  // Each press turns the worn piece into the next one: 317 into 318, then 318 into 11777.
  for (int made : {318, 11777}) {
    g.Press("btnDo");
    EXPECT_EQ(cc.GetSlotData(1)->item_id, made);
    EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], std::exchange(power, player.attrs[ACTOR_BATTLE_POWER]));
  }
  g.Press("phUp3");
  g.Press("btnDo");
  ASSERT_TRUE(Feature::IsOpenByDef("Supreme#Exchange"));
  g.Press(g.Row("phList", 3));
  g.Advance(1);
  const Node exchange = g.N("btnDo").SetMeaning(1);  // until now something else was there
  // Eight taps with steps of 0.3 seconds take 2.4 seconds in all, and none of them may buy a
  // piece.
  for (int i = 0; i < 8; ++i) g.Tap(exchange), g.Advance(0.3);
  EXPECT_EQ(g.Count(11763), 0) << "a piece is only given away after a pause";
  g.Press("btnDo");
  EXPECT_EQ(g.Count(11763), 1);
  EXPECT_EQ(g.Count(11852), 20);
}

TEST_F(SupremeTest, BothHandsAreFilledAndTheLowerPieceGoes) {
  g.Wear(11765);
  g.Wear(11765);
  EXPECT_TRUE(cc.GetSlotData(5) && cc.GetSlotData(6));
  Give(player, {{"id", 11773}, {"count", 1}});
  g.Advance(0.5);
  const ItemPtr better = BagData::Instance->GetItem(11773);
  // Both hands hold 11765, so the tie goes to the lower slot, 5. The piece replaced there returns
  // to the bag, and taking off slot 6 brings the second one.
  EXPECT_EQ(line.Better(better), 5);
  g.Wear(11773);
  EXPECT_EQ(cc.GetSlotData(5)->item_id, 11773);
  EXPECT_EQ(g.Count(11765), 1);
  cc.SendOffReq(6);
  g.Advance(0.5);
  EXPECT_FALSE(cc.GetSlotData(6));
  EXPECT_EQ(g.Count(11765), 2);
}

TEST_F(SupremeTest, NewPiecesArentOffered) {
  int offered = 0;
  g.Stub(PopupApi::ShowNewEquip, [&](const ItemPtr&) { ++offered; });
  // 183 is the counterpart that must be offered; it proves that the stub is reached at all.
  for (int item_id : {11763, 183}) {
    Give(player, {{"id", item_id}, {"count", 1}});
    g.Advance(0.5);
    EXPECT_EQ(offered, item_id == 183) << item_id;
  }
}

// The lowest piece gives the suit its grade; none while a slot is empty.
TEST_F(SupremeTest, SuitsHaveTheGradeOfTheirPoorestPiece) {
  // The body starts with the number of pieces, so the 5 must match the pairs in the loop.
  Body all{UChar(5)};
  for (const auto& [slot, item_id] : {std::pair{1, 11777}, {4, 11771}, {5, 11765}, {7, 11774}, {8, 11774}})
    all.Add(Body(Char(slot), Int(item_id), Char(0), UChar(0), UChar(0)));
  g.Recv(ProtocolIDConst::Ancient, 27, all);
  EXPECT_EQ(line.GetConfig().suits[0].GetStage(), 1);
  EXPECT_EQ(line.GetConfig().suits[1].GetStage(), 0);
}

// Points open one after the other, each at its level.
TEST_F(SupremeTest, TheVeinOpensPoints) {
  g.Open("Supreme#Vein");
  g.Recv(ProtocolIDConst::Ancient, 22, UShort(0));  // no star has been lit
  g.Advance(0.5);
  EXPECT_EQ(g.Text("btnDo"), "升 星");
  for (int i = 0; i < 3; ++i) g.Press("btnDo");
  EXPECT_EQ(vein.GetLevel(), 3);
  // The first three levels cost 3, 4 and 5, which leaves 28 of 40.
  EXPECT_EQ(g.Count(11853), 40 - 3 - 4 - 5);
  EXPECT_TRUE(vein.getActiveRemind());
  g.Press(g.Row("phPoints", 2)["btnSee"]);
  g.Press("btnDo");
  EXPECT_FALSE(vein.IsActive(2));
  EXPECT_EQ(g.Notices(), "请先激活前面的龙穴");
  Feature::OpenFlushByDef("SupremeVeinActive", 0, "param", {{"id", 1}});
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_TRUE(vein.IsActive(1));
  // The point is active now, so the same button closes the window.
  g.Press("btnDo");
  EXPECT_FALSE(Feature::IsOpenByDef("SupremeVeinActive"));
}

}  // namespace
