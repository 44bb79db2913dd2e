/*
 * Plays wearing, taking off and recycling of memory pieces through the client's line and views,
 * then compares what the client shows with what the local server keeps. Time is advanced after a
 * request so that the answer can arrive before the next check.
 */
#include "realm/bag.h"
#include "realm/skills.h"
#include "tests/game.h"
#include "ui/equip/equip_line.h"

using enum OBJ_ATTR::Key;

namespace {

TEST(MemoryEquip, ACompleteSetGivesASkillAndPiecesCanBeTakenOff) {
  Game g{{"BagCtrl", "EquipCtrl", "ActiveCtrl", "MemoryEquipCtrl"}};
  Player& player = g.UseRealm();
  g.Advance(2);
  EXPECT_EQ(g.Remind("MemoryEquipDress"), 1);
  g.Open("Active#MemoryEquip");
  EquipLine* line = EquipLine::OfView("Active#MemoryEquip");
  for (int item_id : {5684, 5685, 5686, 252}) Give(player, {{"id", item_id}, {"count", 1}});
  g.Advance(0.5);
  // Read afresh at each call, since the server assigns a new entry when the set changes.
  auto chance = [&] { return player.Get<Passives>().of_line["MemoryEquip"].at(0).rate; };
  for (int place = 1; place <= 6; ++place) {
    // Checked before wearing, so it covers zero to five worn pieces. Only the sixth makes the
    // chance positive.
    EXPECT_EQ(chance(), 0);
    line->Wear(place, line->GetFitting(place)[0]->series);
    g.Advance(0.5);
  }
  EXPECT_EQ(g.Item("phPos1"), 252) << "the better one of two";
  EXPECT_GT(chance(), 0);

  const double power = player.attrs[ACTOR_BATTLE_POWER];
  // Taking off place 3 breaks the set: the piece is back in the bag, and both power and chance
  // fall.
  line->Do(EquipLine::Act::Off, line->GetWorn(3), 3);
  g.Advance(0.5);
  EXPECT_EQ(g.Item("phPos3"), 0);
  EXPECT_EQ(g.Count(5683), 1);
  EXPECT_LT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(chance(), 0);
}

TEST(MemoryEquip, RecyclingLeavesThemInTheBag) {
  Game g{{"BagCtrl", "EquipCtrl", "ActiveCtrl", "MemoryEquipCtrl", "RecycleCtrl"}};
  Player& player = g.UseRealm();
  g.Advance(2);
  for (int item_id : {251, 252}) Give(player, {{"id", item_id}, {"count", 1}});
  g.Advance(0.5);
  g.Wear(252);
  g.Open("Bag#Recycle");
  g.Press("btnDo");
  g.Advance(0.5);
  // One 251 was given and two are counted, so the one already there at the start has stayed too.
  EXPECT_EQ(g.Count(251), 2);
}

}  // namespace
