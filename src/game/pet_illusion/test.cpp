/*
 * Plays both pages against the local server with presses of their buttons. Learning a look already
 * raises the battle power, while the appearance changes only when the look is put on, and a second
 * press takes it off again.
 */
#include "game/pet/types.h"
#include "game/pet_illusion/api.h"
#include "game/pet_illusion/illusion_cc.h"
#include "realm/bag.h"
#include "realm/world.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct IllusionTest : testing::Test {
  Game g{{"BagCtrl", "EquipCtrl", "PetCtrl", "WingCtrl", "DressCtrl", "IllusionCtrl"}};
  Player& player = g.UseRealm();
  IllusionTest() { g.Advance(2); }
};

TEST_F(IllusionTest, ThePetCanUseALearntLook) {
  PetState& pets = player.Get<PetState>();
  pets.level = 1, pets.plays = true;
  ShowPet(player);
  // Finds the pet anew at each call, so that no pointer to a creature is kept between the steps.
  auto seen = [&] { return player.Get<World>().Find(pets.hero)->attrs[ENTITY_MODEL_ID]; };
  const double own = seen(), power = player.attrs[ACTOR_BATTLE_POWER];
  const double strength = player.Get<World>().Find(pets.hero)->serves.power;
  g.Open("Pet#Illusion");
  g.Press("btnDo");
  EXPECT_GT(player.attrs[ACTOR_BATTLE_POWER], power);
  EXPECT_EQ(seen(), own) << "learnt, but not put on";
  // GetDemonRate divides by 100, so 0.1 stands for a demonRate of 10.
  EXPECT_DOUBLE_EQ(PetIllusion::GetXinMoAddRate(1), 0.1);
  g.Press("btnUse");
  EXPECT_EQ(seen(), 1636);
  EXPECT_GT(player.Get<World>().Find(pets.hero)->serves.power, strength);
  g.Press("btnUse");
  EXPECT_EQ(seen(), own);
}

TEST_F(IllusionTest, WingsAreShownByTheWardrobe) {
  g.Open("Wing#Illusion");
  const double own = player.attrs[ACTOR_WING_APPEARANCE];
  g.Press("btnDo");
  g.Press("btnUse");
  EXPECT_EQ(player.attrs[ACTOR_WING_APPEARANCE], 222);
  // The server's message has no field for the wings in use; IsUsed asks the wardrobe.
  EXPECT_TRUE(IllusionCC::Instance->IsUsed(LookState::Wing, 1));
  g.Press("btnUse");
  EXPECT_EQ(player.attrs[ACTOR_WING_APPEARANCE], own);
}

}  // namespace
