/*
 * Plays holy equipment through a simulated game, with client modules and a realm that answers
 * them. Tests wear and raise pieces from the client's side, then compare what the client shows
 * with the player's attributes in the realm. Requests are followed by some advance of time before
 * their results are read.
 */
#include "game/bag/bag_data.h"
#include "game/browse/api.h"
#include "game/holy_equip/holy_equip_cc.h"
#include "realm/bag.h"
#include "realm/people.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

// Each test starts two seconds into the game, with a bag that already holds pieces to wear.
struct HolyEquipTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "BrowseCtrl", "HolyEquipCtrl"}};
  Player& player = g.UseRealm();
  HolyEquipTest() { g.Advance(2); }
};

TEST_F(HolyEquipTest, AWholeSetCounts) {
  EXPECT_EQ(g.Remind("HolyEquipDragon"), 1);
  g.Open("Role#HoleEquip#Dragon");
  g.Advance(0.5);
  EquipLine* line = EquipLine::OfView("Role#HoleEquip#Dragon");
  for (int pos = 1; pos <= HolyEquipCC::MaxCount; ++pos) {
    ASSERT_FALSE(line->GetFitting(pos).empty());
    // Read before each piece goes on, so it covers sets of zero to seven pieces, none of which
    // counts.
    EXPECT_EQ(HolyEquipCC::Instance->GetSuitLv(), 0);
    line->Wear(pos, line->GetFitting(pos).front()->series);
    g.Advance(0.5);
  }
  EXPECT_EQ(g.Item("phPos8"), 6958);
  EXPECT_EQ(HolyEquipCC::Instance->GetSuitLv(), 1);
  // Taken with the whole set on. Removing one piece loses both its own attributes and the gains of
  // the set.
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  HolyEquipCC::Instance->SendOff(HolyEquipCC::Dragon, 8);
  g.Advance(0.5);
  EXPECT_EQ(HolyEquipCC::Instance->GetSuitLv(), 0);
  EXPECT_LT(player.attrs[ACTOR_BATTLE_POWER], power);
  // The piece taken off must be back in the bag.
  EXPECT_TRUE(BagData::Instance->GetItem(6958));
}

// The attributes that a piece has learnt stay with it when it is worn, and count.
TEST_F(HolyEquipTest, PiecesOfTheTigerKeepTheirAttributes) {
  EquipLine* line = EquipLine::OfView("Role#HoleEquip#Tiger");
  // The bag offers at least two pieces for this place, the better one first.
  const ItemPtr better = line->GetFitting(1)[0], plain = line->GetFitting(1)[1];
  EXPECT_TRUE(plain->holyTigerAttr.empty()) << "of the first grade";
  ASSERT_FALSE(better->holyTigerAttr.empty());
  EXPECT_EQ(HolyEquipCC::GetTigerAttr(better).Count(), better->holyTigerAttr.size());
  EXPECT_GT(ItemData::GetItemScoreByData(better, false), ItemData::GetItemScoreByData(better, true));
  line->Wear(1, better->series);
  g.Advance(0.5);
  ASSERT_TRUE(line->GetWorn(1));
  // The worn piece is read anew from the line, so this compares what came back from the realm with
  // what the bag had.
  EXPECT_EQ(line->GetWorn(1)->holyTigerAttr, better->holyTigerAttr);
}

// Two places of the third line make a pair, and its pieces have levels.
TEST_F(HolyEquipTest, BirdsHaveLevelsAndPairs) {
  constexpr int kSword = 6999, kArmour = 7000, kMaterial = 7063;
  EquipLine* line = EquipLine::OfView("Role#HoleEquip#Bird");
  // Only the armour is given, as the sword is in the bag from the start.
  Give(player, {{"id", kArmour}, {"count", 1}});
  g.Advance(0.5);
  // A reference, read again after each piece is worn; a copy would keep the stage it had here.
  const Suit& pair = line->GetConfig().suits[0];
  for (int item_id : {kSword, kArmour}) {
    // Holds with no piece and with the sword alone: a pair needs both.
    EXPECT_EQ(pair.GetStage(), 0);
    g.Wear(item_id);
  }
  EXPECT_EQ(pair.GetStage(), 1);
  EXPECT_TRUE(line->GetConfig().glows(line->GetWorn(1)));
  const double power = player.attrs[ACTOR_BATTLE_POWER];
  const int64_t material = g.Count(kMaterial);
  g.Open("Role#HoleEquip#Bird");
  EXPECT_TRUE(g.RedDot("btnUp"));
  g.Press("btnUp");
  ASSERT_TRUE(Feature::IsOpenByDef("HolyBirdUp"));
  g.Press("btnDo");
  EXPECT_EQ(line->GetWorn(1)->fuseLv, 1);
  // The first level costs one unit of the material.
  EXPECT_EQ(g.Count(kMaterial), material - 1);
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
}

TEST_F(HolyEquipTest, AHigherGradeIsBetterThanLevels) {
  // Grades of the same piece lie eight ids apart, so the next sword is 7007.
  constexpr int kSword = 6999, kNext = kSword + HolyEquipCC::MaxCount;
  EquipLine* line = EquipLine::OfView("Role#HoleEquip#Bird");
  Give(player, {{"id", kNext}, {"count", 1}});
  Give(player, {{"id", 7063}, {"count", 1000}});
  g.Wear(kSword);
  const ItemPtr next = BagData::Instance->GetItem(kNext);
  UpgradeLine* levels = UpgradeLine::OfView("HolyBirdUp");
  // Levels go up one at a time, and time must pass before GetNext is asked again, or it would
  // still offer the level just bought.
  for (int level = 1; level <= 10; ++level) {
    levels->Do(levels->GetNext(1)[0], false);
    g.Advance(0.5);
  }
  ASSERT_EQ(line->GetWorn(1)->fuseLv, 10);
  // The new piece has no levels and still wins over one raised ten times.
  EXPECT_EQ(line->Better(next), 1);
}

}  // namespace
