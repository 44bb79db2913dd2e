/*
 * Compares the paths and animation names built from ids with literal strings. The global flags
 * IS_LOW_RES and IS_AUDIT_VERSION and a stub change some answers, so the tests that set them also
 * put them back.
 */
#include "ui/res_path.h"

#include <gtest/gtest.h>

#include "core/process.h"
#include "engine/engine.h"
#include "game/skill/api.h"

namespace {

TEST(ResPath, NamesPictures) {
  using namespace ResPath;
  Engine engine({.gpu = false, .sound = false});
  // Items lie in folders of 500 ids: 499 / 500 gives pack 0 and 12345 / 500 gives pack 24. Faces
  // are padded to two digits, while the main button loses its leading zero.
  const std::pair<std::string, const char*> cases[] = {
      {GetRoleHead("1"), "res/xui/head/role_head/1.png"},
      {GetItem(499), "res/xui/item_pack0/499.png"},
      {GetItem(12345), "res/xui/item_pack24/12345.png"},
      {GetFace(7), "res/xui/face/07.png"},
      {GetMainBtn("07"), "res/xui/mainui/a_mainbtn_7.png"},
      {GetEnchantmentLvResPath(3), "res/xui/common_level/dz_rhfh_icon1_1.png"},
      {GetEnchantmentLvResPath(4), "res/xui/common_level/dz_rhfh_icon1_2.png"},
      {GetSceneMapPath(3, 1, 2), "res/scene/1/front/pic1_2.jpg"},
      {GetFightRoot("zjm_"), "res/xui/fight/zjm_"},
  };
  for (auto& [path, expected] : cases) EXPECT_EQ(path, expected);
}

TEST(ResPath, SkillsLookDifferentOnceTheExtraOneIsLearnt) {
  EXPECT_EQ(ResPath::GetSkillIcon(2), "res/xui/mainui/a_skill_icon_2.png");
  // Learning the extra skill changes the icon of skill 2 and leaves that of skill 3 alone.
  SkillApi::IsLearnExtOne.Stub([] { return true; });
  EXPECT_EQ(ResPath::GetSkillIcon(2), "res/xui/mainui/a_skill_icon_8997.png");
  EXPECT_EQ(ResPath::GetSkillIcon(3), "res/xui/mainui/a_skill_icon_3.png");
  // The stub sits on a global port and would otherwise still answer in later tests.
  SkillApi::IsLearnExtOne.Stub(nullptr);
}

TEST(ResPath, FewAnimationsStandForAllInPlainBuilds) {
  using namespace ResPath;
  EXPECT_EQ(GetRoleAnimPath(1203, "run", 2), (Anim{"res/role/1203/run_2.png", "role_1203_run_2"}));
  EXPECT_EQ(GetNpcAnimPath(5, "stand", 6), (Anim{"res/npc/5/stand.png", "npc_5_stand_6"}));
  EXPECT_EQ(GetDragonSoulAnim(99).name, "dragonsoul_9");
  EXPECT_EQ(GetDragonSoulAnim(9000).name, "dragonsoul_8044");
  EXPECT_EQ(GetCommonAnimPath(1, 7).name, "wuqi_7_big_stand_4");
  EXPECT_FALSE(GetCommonAnimPath(6, 1));
  // Low resolution replaces monsters and pets by number 10000, but roles keep their own pictures.
  IS_LOW_RES = true;
  EXPECT_EQ(GetRoleAnimPath(1203, "run", 2).name, "role_1203_run_2");
  EXPECT_EQ(GetMonsterAnimPath(10001, "run", 2).name, "monster_10000_run_2");
  EXPECT_EQ(GetPetUiAnimPath(3), (Anim{"res/effect_ui/pet/10000.png", "pet_10000"}));
  // Taken back first, so that the next flag is tested by itself.
  IS_LOW_RES = false;
  IS_AUDIT_VERSION = true;
  EXPECT_EQ(GetRoleAnimPath(1203, "run", 2).name, "role_10008_run_2");
  // A negative id gives an empty Anim even where other roles are replaced by 10008.
  EXPECT_FALSE(GetRoleAnimPath(-1, "run", 2));
  ResetGlobals();
}

}  // namespace
