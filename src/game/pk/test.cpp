/*
 * Checks the PK rules with the client and the local server together: a mode holds only once the
 * server has granted it, a high PK value leads to prison until it has dropped, and kills in an
 * activity leave it alone. The prison tests share a fixture that finds and kills another role.
 * Grants and arrests need game time, so the tests let some pass before they look.
 */
#include "game/pk/api.h"
#include "game/role/api.h"
#include "realm/bag.h"
#include "realm/dungeon.h"
#include "tests/activity_game.h"

TEST(Pk, TheServerGrantsTheMode) {
  Game g({"PkCtrl"});
  auto mode = [&] { return RoleApi::GetAttr(OBJ_ATTR::ACTOR_PK_MODE); };
  g.UseRealm();
  Pk::SendMode(GameEnum::ATTACK_MODE_ALL);
  EXPECT_EQ(mode(), GameEnum::ATTACK_MODE_PEACE);
  g.Advance(1);
  EXPECT_EQ(mode(), GameEnum::ATTACK_MODE_ALL);
}

struct PrisonTest : ActivityGame {
  static constexpr int kPrison = 108, kWarden = 9311, kPotion = 600;
  PrisonTest() : ActivityGame({"PkCtrl", "ShopCtrl", "ActivityWuLinCC"}) {}
  double& Guilt() { return player.attrs[OBJ_ATTR::ACTOR_PK_VALUE]; }
  int GetScene() { return player.Get<Spot>().scene_id; }
  void KillSomebody() {
    player.SetAttr(OBJ_ATTR::ACTOR_PK_MODE, GameEnum::ATTACK_MODE_ALL);
    g.Pass(20, [&] { return FindFoe(EntityType::Role) != nullptr; });
    StrikeDown(EntityType::Role);
  }
};

TEST_F(PrisonTest, KeepsTheRoleUntilItsBattleValueIsLow) {
  Transfer(player, GetEntry(2));
  KillSomebody();
  EXPECT_EQ(Guilt(), 100);
  // A kill adds 100, so the next one makes the 1000 that the label shows below.
  player.SetAttr(OBJ_ATTR::ACTOR_PK_VALUE, 900);
  KillSomebody();
  g.Pass(1);
  EXPECT_EQ(GetScene(), 2) << "the role was arrested outside the town";
  Transfer(player, kTown);
  g.Pass(1);
  ASSERT_EQ(GetScene(), kPrison);
  Transfer(player, GetEntry(2));
  g.Pass(1);
  EXPECT_EQ(GetScene(), kPrison) << "there is no way to flee";
  EXPECT_FALSE(CanEnterDungeon(player)) << "the price would be lost";

  Talk(kWarden);
  EXPECT_EQ(g.Text("labValue"), "当前拥有战斗值：1000");
  g.Press("btnLeave");
  EXPECT_EQ(GetScene(), kPrison);
  EXPECT_TRUE(IsOpen("PrisonNpc"));
  // One second more than the minute after which the value is lowered.
  g.Pass(61);
  EXPECT_LT(Guilt(), 1000);
  EXPECT_EQ(g.Text("labValue"), "当前拥有战斗值：" + std::to_string(int(Guilt())));
  g.Press("btnLeave");
  EXPECT_EQ(GetScene(), kTown.scene_id);
}

TEST_F(PrisonTest, KillsInAnActivityDoNotCount) {
  Join(702);
  KillSomebody();
  EXPECT_EQ(Guilt(), 0);
}
