/*
 * Plays through dungeons on a simulated clock: the fixture enters by a scene change message, the
 * tests add monsters and let time pass so that the scene's logic updates. They check when
 * auto-battle starts, stays off or starts again, and what follows once the monsters are dead.
 * Loot, quests and the request to leave are stubbed where a test must steer or observe them.
 */
#include "game/dungeon/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "net/messages/system_0.h"
#include "tests/scene_game.h"

using enum OBJ_ATTR::Key;

namespace {

struct DungeonTest : SceneGame {
  int left = 0;
  DungeonTest() : SceneGame({"DigCtrl"}) {
    g.Stub(FubenMulti::SendExitReq, [this](int fuben_id) { left = fuben_id; });
  }
  void Enter(int fuben_id) {
    SCChangeScene change = ScenePeople::ChangeScene(1, kField.x, kField.y);
    change.fb_id = fuben_id;
    g.Recv(change);
    g.Advance(2);
  }
};

TEST_F(DungeonTest, TheRoleClearsItAndIsAskedToLeave) {
  Enter(FubenID::PERSONAL_BOSS);
  EXPECT_TRUE(GuajiCtrl::Instance->IsNotInAuto());
  AddMonster(5, {110, 80});
  // Slightly more than the update interval of one second, so at least one update falls into it.
  g.Advance(1.1);
  EXPECT_TRUE(GuajiCtrl::Instance->IsInAuto());
  SetAttr(5, CREATURE_HP_L, 0);
  // Has no health, so it doesn't count as a monster left, but as a corpse to dig it holds back the
  // question.
  AddMonster(6, {110, 80}, {{CREATURE_HP_L, 0}, {ACTOR_EQUIP_WEIGHT, 1}});
  g.Advance(10);
  EXPECT_FALSE(g.HasDialog()) << "it would cover the board for digging";
  scene.DeleteObj(6);
  g.Advance(3);
  g.Dialog().Ok();
  EXPECT_EQ(left, FubenID::PERSONAL_BOSS);
}

// If the player holds the joystick when the first monster appears, the role fights once it is released.
TEST_F(DungeonTest, FightsAfterThePlayerHasSteeredIntoIt) {
  Enter(FubenID::PERSONAL_BOSS);
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  guaji.SetPlayerOptState(true);
  AddMonster(5, {110, 80});
  // Two seconds of steering span more than one update, and each must leave the step at Ready.
  for (int i = 0; i < 4; ++i) SceneApi::DoMoveByDir(GameMath::DirRight), g.Advance(0.5);
  guaji.SetPlayerOptState(false);
  SceneApi::StandStill();
  g.Advance(1.5);
  EXPECT_TRUE(guaji.IsInAuto());
}

TEST_F(DungeonTest, AutoBattleBeginsOnceAndAgainForLoot) {
  Enter(FubenID::PERSONAL_BOSS);
  bool has_loot = false;
  g.Stub(SceneApi::CanPickFallItem, [&] { return has_loot; });
  GuajiCtrl& guaji = *GuajiCtrl::Instance;
  AddMonster(5, {110, 80});
  g.Advance(1.1);
  ASSERT_TRUE(guaji.IsInAuto());
  // The player's move ends auto-battle. The monster still lives, yet the step is past Ready, so
  // only loot may start it again.
  SceneApi::DoMoveByDir(GameMath::DirLeft);
  g.Advance(12);
  EXPECT_TRUE(guaji.IsNotInAuto());
  has_loot = true;
  g.Advance(1.1);
  EXPECT_TRUE(guaji.IsInAuto());
}

TEST_F(DungeonTest, TheQuestContinuesAfterItsBoss) {
  int steps = 0;
  g.Stub(Quest::GetFirstMainQuest, Value(7));
  g.Stub(Quest::CheckAutoQuest, [&] { ++steps; });
  Enter(FubenID::QUEST_2);
  AddMonster(5, {110, 80});
  g.Advance(1);
  // Drops calls made while entering, so that only those during the fight are counted.
  steps = 0;
  g.Advance(3);
  EXPECT_EQ(steps, 0);
  SetAttr(5, CREATURE_HP_L, 0);
  g.Advance(4);
  EXPECT_GT(steps, 0);
}

}  // namespace
