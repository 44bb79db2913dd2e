/*
 * Tests the small questions that the interface asks about the scene and the role: damage per
 * second, the owner of a boss, ordinary play, drops that fly into the bag, and limits by level or
 * merge. The scene is made of stubs that read local variables, so changing a variable changes the
 * next answer. Some conditions are globals instead, which the tests set directly.
 */
#include "ui/common/scene_func.h"

#include "core/process.h"
#include "engine/text/rich_text.h"
#include "game/activity/api.h"
#include "game/bag/api.h"
#include "game/drop/api.h"
#include "game/quest/api.h"
#include "game/scene/api.h"
#include "game/team/api.h"
#include "net/entity.h"
#include "tests/game.h"
#include "ui/api.h"
#include "ui/common/common_ctrl.h"
#include "ui/common/role_func.h"

using namespace GlobalFunc;
using enum OBJ_ATTR::Key;

namespace {

TEST(SceneFunc, MeasuresAFight) {
  Game g;
  Own<Object> owner = New<Object>();
  std::vector<SceneApi::Monster> monsters;
  g.Stub(SceneApi::GetMonsters, [&] { return monsters; });
  // Only role 77 is in the scene; a boss may belong to somebody who isn't.
  g.Stub(SceneApi::GetRole, [&](int64_t role_id) { return role_id == 77 ? owner.get() : nullptr; });
  EXPECT_EQ(HandlerDPS(5), 0);
  EXPECT_FALSE(HasMonsterNow());
  EXPECT_EQ(FindBossBelong(), nullptr);
  // A dead monster doesn't count as present, nor does its lost health count as damage: the sums
  // below would start from 1001 instead of 101.
  monsters = {{.hp = 0, .max_hp = 900}};
  EXPECT_FALSE(HasMonsterNow());
  monsters.push_back({.hp = 50, .max_hp = 151});
  monsters.push_back({.hp = 10, .max_hp = 10, .is_boss = true, .ascriptionID = 77});
  monsters.push_back({.hp = 10, .max_hp = 10, .is_boss = true, .ascriptionID = 78});
  EXPECT_TRUE(HasMonsterNow());
  // Seconds are rounded up and the result down: the living monsters have lost 101, so 0.2 s counts
  // as 1 and gives 101, 1.5 s counts as 2 and gives 50. Zero seconds give 0 instead of a division
  // by zero.
  for (auto [seconds, damage] : std::map<double, int>{{0, 0}, {0.2, 101}, {1.5, 50}, {10, 10}})
    EXPECT_EQ(HandlerDPS(seconds), damage);
  EXPECT_EQ(FindBossBelong(), owner);
}

TEST(SceneFunc, FindsNobodyInAnUnknownScene) {
  Game g;
  EXPECT_FALSE(GlobalFunc::GetNpcPos(4999, 1));
}

TEST(SceneFunc, RecognizesOrdinaryPlay) {
  Game g;
  SceneType type = SceneType::WildBoss;
  int fuben_id = 0, activity = 0;
  g.Stub(SceneApi::GetSceneType, [&] { return type; });
  g.Stub(SceneApi::GetFubenId, [&] { return fuben_id; });
  g.Stub(Activity::curAct, [&] { return activity; });
  g.Stub(Quest::IsQuestBossFuBen, [](int id) { return id == 22; });
  EXPECT_TRUE(CheckInNormalPlay());
  activity = 3;
  EXPECT_FALSE(CheckInNormalPlay());
  activity = 0;
  // A scene of this type is ordinary only if its fuben belongs to a quest, as 22 does and 23
  // doesn't.
  type = SceneType::CSBoss;
  fuben_id = 22;
  EXPECT_TRUE(CheckInNormalPlay());
  fuben_id = 23;
  EXPECT_FALSE(CheckInNormalPlay());
  type = SceneType::Common;
  fuben_id = 0;
  CommonCtrl::Instance->inSpec = true;
  EXPECT_FALSE(CheckInNormalPlay());
  // This switch overrides inSpec, which is still set.
  IS_BAN_UI_SYSTEM = true;
  EXPECT_TRUE(CheckInNormalPlay());
}

// Each of these conditions forbids it.
TEST(SceneFunc, LetsDropsFlyIntoTheBag) {
  Game g;
  int scene_id = 1, empty = 1;
  // Having a team is allowed; only a teammate in the scene forbids the flight.
  bool can = true, has_item = true, has_team = true, has_mate = false;
  g.Stub(SceneApi::GetSceneId, [&] { return scene_id; });
  g.Stub(BagApi::GetEmptyNum, [&] { return empty; });
  g.Stub(Drop::canFlyDrop, [&] { return can; });
  g.Stub(SceneApi::HasFallItem, [&] { return has_item; });
  g.Stub(Team::HasTeam, [&] { return has_team; });
  g.Stub(SceneApi::CheckHasTeammate, [&] { return has_mate; });
  EXPECT_TRUE(CheckCanFlyFall());
  // Changes one condition, asks, and puts the old value back, so each one is shown to forbid the
  // flight alone. It takes a reference because the stubs read the same variables.
  auto forbids = [](auto& what, auto value) {
    auto old = std::exchange(what, value);
    bool can_fly = CheckCanFlyFall();
    what = old;
    return !can_fly;
  };
  EXPECT_TRUE(forbids(scene_id, 402));
  EXPECT_TRUE(forbids(empty, 0));
  EXPECT_TRUE(forbids(can, false));
  EXPECT_TRUE(forbids(has_item, false));
  EXPECT_TRUE(forbids(has_mate, true));
  EXPECT_TRUE(forbids(IS_ON_CROSSSERVER, true));
}

TEST(RoleFunc, ComparesLevelsAndMerges) {
  Game g;
  g.Role(ACTOR_CIRCLE, 2);
  EXPECT_TRUE(CheckRoleLevelCond(100, 2));
  EXPECT_FALSE(CheckRoleLevelCond(101, 2));
  // The circle is compared first: circle 2 is above 1, so level 300 isn't needed any more.
  EXPECT_TRUE(CheckRoleLevelCond(300, 1));
  // Both ends of the range are included.
  EXPECT_TRUE(CheckRoleLevelRang(100, 100));
  EXPECT_FALSE(CheckRoleLevelRang(101, 200));
  // With one merge, its third day must be reached. After a second merge the first day is enough,
  // since the required merge is long past.
  g.Day(30, 2, 1);
  EXPECT_FALSE(CheckCombineCond(1, 3));
  g.Day(30, 3, 1);
  EXPECT_TRUE(CheckCombineCond(1, 3));
  g.Day(30, 1, 2);
  EXPECT_TRUE(CheckCombineCond(1, 3));
}

}  // namespace
