/*
 * Plays both lines of equipment through the client's windows against the local server, and checks
 * bag, attributes and texts afterwards. The fixture starts the controllers and looks up the two
 * lines by the names of their pages. Some tests feed server messages straight to the client or
 * move the calendar instead of pressing buttons. The expected counts rest on the bag that the
 * player starts with, so a change to it can break them.
 */
#include <algorithm>

#include "game/bag/bag_data.h"
#include "game/real_ancient/real_ancient_cc.h"
#include "realm/bag.h"
#include "realm/calendar.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// Members are initialized in the order of declaration, so the game must come first: the realm and
// both lines are taken from it.
struct RealAncientTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "RecycleCtrl", "KillDragonCtrl", "RealAncientCtrl", "AthleticsEquipCtrl"}};
  Player& player = g.UseRealm();
  const EquipLine* ancient = EquipLine::OfView("Role#RoleInfoList#RealAncient");
  const EquipLine* athletics = EquipLine::OfView("Role#RoleInfoList#AthleticsEquip");
  RealAncientTest() { g.Advance(1); }
};

TEST_F(RealAncientTest, PiecesFillTheSlotsAndMaterialRaisesThem) {
  g.Open("KillDragon#AthleticsEquip");
  EXPECT_EQ(g.Text("btnDo"), "激 活");
  double power = player.attrs[ACTOR_BATTLE_POWER];
  g.Press("btnDo");
  EXPECT_EQ(g.Count(545), 0);
  // std::exchange hands out the old power for this comparison and stores the new one for the next.
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], std::exchange(power, player.attrs[ACTOR_BATTLE_POWER]));
  const int64_t medals = g.Count(2610);
  g.Press("btnDo");
  // The first press used up the piece for level 1; the step to level 2 takes two medals instead.
  EXPECT_EQ(g.Count(2610), medals - 2);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  // From level 2, four presses lead to level 6, which is stage 1 with 5 stars, the last level of
  // the stage.
  for (int i = 0; i < 4; ++i) g.Press("btnDo");
  EXPECT_EQ(g.Text("labStage") + g.Text("btnDo"), "1阶突 破");
  g.Press("btnDo");
  // Level 7 begins stage 2 and costs pieces instead of medals, so without one the press leaves the
  // 5 stars as they are.
  EXPECT_EQ(*athletics->GetWorn(1)->star, 5) << "there is no other piece";
  Give(player, {{"id", 545}, {"count", 2}});
  g.Advance(0.5);
  g.Press("btnDo");
  EXPECT_EQ(g.Text("labStage"), "2阶");
  // Both new pieces went into the step to stage 2.
  EXPECT_EQ(g.Count(545), 0);
}

// A piece can also be put into its slot from the bag, and then stays there.
TEST_F(RealAncientTest, APieceCanBePutOnFromTheBag) {
  const ItemPtr axe = BagData::Instance->GetItem(255);
  EquipLine* line = EquipLine::Of(axe);
  ASSERT_EQ(line, ancient);
  EXPECT_FALSE(line->Better(axe)) << "it is used up, so the player decides";
  g.Wear(255);
  EXPECT_EQ(ancient->GetWorn(1)->item_id, 255);
  EXPECT_FALSE(athletics->GetWorn(1));
  Give(player, {{"id", 255}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(255);
  // The slot is filled already, so the second piece stays in the bag and doesn't raise the first.
  EXPECT_EQ(g.Count(255), 1);
  auto melts = [line](int item_id) {
    return std::ranges::count(line->GetActs(ItemData::ToItem(item_id), {}), EquipLine::Act::Resolve) > 0;
  };
  EXPECT_TRUE(melts(255));
  EXPECT_FALSE(melts(9970)) << "it is on offer after a merge only";
  const auto acts = EquipLine::Of(ItemData::ToItem(546))->GetActs(ItemData::ToItem(546), {});
  EXPECT_EQ(acts, std::vector{EquipLine::Act::Resolve}) << "it fits nowhere";
}

TEST_F(RealAncientTest, MaterialBuysPiecesAndPiecesBecomeMaterial) {
  g.Open("AthleticsEquipExchange");
  g.Press(g.Row("phList", 2)["btnDo"]);
  EXPECT_EQ(g.Count(2601), 2);
  EXPECT_EQ(g.Count(2610), 50);
  g.Press("btnDo");
  ASSERT_TRUE(Feature::IsOpenByDef("AthleticsEquipResolve"));
  // The row is found by its name, so the test doesn't depend on the order of the list. The loop
  // ends when the piece has left the bag.
  for (int row = 1; g.Count(546); ++row)  // it is not on offer, but can be melted
    if (g.Text(g.Row("phList", row)["labName"]) == "荣耀战斧") {
      g.Press(g.Row("phList", row)["btnDo"]);
    }
  // 30 more than the 50 left after the exchange.
  EXPECT_EQ(g.Count(2610), 80);
}

TEST_F(RealAncientTest, ASetHasTheStageOfItsLowestPiece) {
  const auto& suits = ancient->GetConfig().suits;
  Body levels{UChar(10)};
  // Slot 3 gets stage (7 + 5) / 6 = 2, slot 10 is empty, and level 18 gives the others stage 3
  // with 5 stars.
  for (int slot = 1; slot <= 10; ++slot) levels.Add(UShort(slot == 3 ? 7 : slot == 10 ? 0 : 18));
  g.Recv(ProtocolIDConst::Ancient, 9, levels);
  // Slot 3 holds the attack half at stage 2, and the empty slot 10 holds the defence half at 0.
  // For stage 3, the attack half lacks slot 3 alone, hence 4 reached.
  EXPECT_EQ(suits[0].GetStage(), 2);
  EXPECT_EQ(suits[1].GetStage(), 0);
  EXPECT_EQ(suits[0].GetOfLevel(3)->CountReached(), 4);
  g.Recv(ProtocolIDConst::Ancient, 17, UChar(11), UShort(1));
  EXPECT_FALSE(athletics->GetWorn(11)) << "that line has no such slot";
  // Stage 3 and 5 stars: the message for the other line changed nothing here.
  EXPECT_EQ(*ancient->GetWorn(1)->stage * 10 + *ancient->GetWorn(1)->star, 35);
}

// The fourth merge opens four more slots of real-ancient equipment. Their pieces are offered some weeks after
// the first merge.
TEST_F(RealAncientTest, MergedServersOpenMoreSlots) {
  const UpgradeLine* offers = UpgradeLine::OfView("RealAncientExchange");
  const UpgradeLine* ups = UpgradeLine::OfView("AncientUp#Ancient");
  g.Day(9, 3, 1);
  EXPECT_EQ(offers->GetNext(1).size(), 10u);
  g.Day(99, 30, 1);
  EXPECT_EQ(offers->GetNext(1).size(), 14u);
  // The pieces are on offer by now, but with one merge their slots are still closed.
  EXPECT_TRUE(ups->GetNext(11).empty());
  g.Day(99, 3, 4);
  EXPECT_EQ(ups->GetNext(11).size(), 1u);
  // Index 2 is the mixed set, whose stage 1 is shown as 1 + 4 = 5.
  EXPECT_EQ(ancient->GetConfig().suits[2].GetShown().at(0).title, "5阶太古套装")
      << "they begin with the fifth";
}

}  // namespace
