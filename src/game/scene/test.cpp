#include "game/scene/api.h"
#include "game/scene/explode_effect.h"
#include "game/scene/role_parts.h"
#include "game/sharedata/game_vo_manager.h"
#include "tests/game.h"

using namespace GlobalFunc;
using enum OBJ_ATTR::Key;

namespace {

TEST(SceneRoleParts, HidesWhatTheSceneLeavesOut) {
  Game g;
  int scene_id = 401;
  bool slow = false;
  g.Stub(SceneApi::GetSceneId, [&] { return scene_id; });
  g.Stub(SceneApi::IsPingbiOffice, [&] { return slow; });
  RoleVo vo;
  auto enter = [&](int id) {
    scene_id = id;
    for (int key : {ACTOR_CURRENT_HEAD_TITLE, ACTOR_WARPATH_ID, ACTOR_WING_APPEARANCE, CREATURE_LEVEL})
      vo.SetAttr(key, 5);
    CheckRolePartVisible(vo);
    std::string left;
    for (int key : {ACTOR_CURRENT_HEAD_TITLE, ACTOR_WARPATH_ID, ACTOR_WING_APPEARANCE, CREATURE_LEVEL})
      left += std::to_string(vo.GetAttr(key));
    return left;
  };
  EXPECT_EQ(enter(1), "5555");
  EXPECT_EQ(enter(401), "0555");
  EXPECT_EQ(enter(402), "0005");
  slow = true;
  EXPECT_EQ(enter(401), "0055");
  EXPECT_EQ(enter(1), "5555");  // where nothing is hidden, low frame rates hide nothing either

  const MainRoleVo& main_role = *GameVoManager::Instance->GetMainRoleVo();
  scene_id = 402;
  CheckMainRolePartVisible();
  EXPECT_TRUE(CheckMainRolePartHide(main_role));
  scene_id = 401;
  CheckMainRolePartVisible();
  EXPECT_FALSE(CheckMainRolePartHide(main_role));
}

TEST(SceneExplodeEffect, ScattersEffectsOverTilesAndTime) {
  Game g;
  std::vector<std::shared_ptr<EffectObjVo>> made;
  g.Stub(SceneApi::CreateEffectObj, [&](const std::shared_ptr<EffectObjVo>& vo) { made.push_back(vo); });
  auto count = [&](auto is_it) {
    return std::count_if(made.begin(), made.end(), [&](auto& vo) { return is_it(*vo); });
  };
  auto is_grid = [](const EffectObjVo& vo) { return vo.effect_id == 20001; };
  PlaySceneExplodeEffect(1, 10, 20);
  EXPECT_EQ(count(is_grid), 3);
  EXPECT_EQ(count([](auto& vo) { return vo.effect_id == 20001 && vo.pos_x == 9 && vo.pos_y == 20; }), 1);
  EXPECT_EQ(count([](auto& vo) {
              return vo.effect_id == 20005 && vo.effect_type == EffectType::Continue &&
                     vo.remain_time == 3000;
            }),
            1);
  g.Advance(1.1);
  EXPECT_EQ(count(is_grid), 6);
  EXPECT_EQ(count([](auto& vo) { return vo.effect_id == 20002 || vo.effect_id == 20003; }), 6);
  EXPECT_EQ(count([](auto& vo) { return vo.effect_id == 20004 && vo.effect_type == EffectType::Explode; }),
            6);
  for (auto& vo : made) EXPECT_TRUE(std::abs(vo->pos_x - 10) <= 3 && std::abs(vo->pos_y - 20) <= 3);

  RoleVo role;
  EXPECT_EQ(CheckReplaceSkillEffect(301, role), 301);
  role.SetAttr(ACTOR_SKILL_EXT_ONE, 1);
  EXPECT_EQ(CheckReplaceSkillEffect(301, role), 302);
  EXPECT_EQ(CheckReplaceSkillEffect(303, role), 303);
}

}  // namespace
