#include "game/setting/api.h"
#include "game/skill/skill_data.h"
#include "tests/game.h"

using enum OBJ_ATTR::Key;

namespace {

struct SkillTest : testing::Test {
  Game g{{"BagCtrl", "SkillCtrl"}};
  SkillData& data = *SkillData::Instance;

  // The server tells all that the role has learnt.
  void Learnt(std::initializer_list<std::pair<int, int>> levels) {
    SCSkillListInfoAck list;
    for (const auto& [id, level] : levels) {
      auto& skill = list.skill_list.emplace_back();
      skill.skill_id = id;
      skill.skill_level = level;
    }
    g.Recv(list);
  }
  void Confirm(int skill) { data.OnUseSkill(skill); }
  SkillTest() {
    g.Role(ACTOR_PROF, 21);  // of the second rank
    g.Role(CREATURE_MP, 1000);
    data.InitAllSkillList();
  }
};

TEST_F(SkillTest, CoolsDown) {
  Learnt({{2, 1}, {4, 1}, {48, 1}});
  EXPECT_TRUE(data.CanUseSkill(4, false).can);
  Confirm(4);
  EXPECT_FALSE(data.CanUseSkill(2, false).can);  // each waits for a moment
  EXPECT_TRUE(data.CanUseSkill(2, true).can);
  EXPECT_FALSE(data.CanUseSkill(4, true).can);
  g.Advance(0.6);
  EXPECT_TRUE(data.CanUseSkill(2, false).can);
  EXPECT_NEAR(data.GetSkillCD(4) - NOW_TIME, 7.4, 0.05);

  // What the player presses is as ready as what is cast behind it.
  EXPECT_EQ(data.GetSkillCD(9000), 0);
  g.Role(ACTOR_CONNECT_CD_VALUE, 3333);
  Confirm(48);
  EXPECT_NEAR(data.GetSkillCD(9000) - NOW_TIME, 9.001, 1e-6);  // 12 s / 1.3333 in whole milliseconds
  EXPECT_FALSE(data.CanUseConnectSkill().can);
  g.Recv(ProtocolIDConst::Skill, 28);
  EXPECT_TRUE(data.CanUseConnectSkill().can);
}

TEST_F(SkillTest, AsksForManaAndReach) {
  Learnt({{2, 1}, {4, 1}});
  EXPECT_EQ(data.GetSkillDisConds(4).rect_range, 1);
  EXPECT_EQ(data.GetSkillDisConds(2).eight_dir_line_range, 2);
  EXPECT_TRUE(data.GetSkillDisConds(3).isNone);  // not learnt
  EXPECT_FALSE(data.CanUseSkill(3, true).can);
  g.Role(CREATURE_MP, 29);
  EXPECT_TRUE(data.CanUseSkill(2, false).can);
  EXPECT_FALSE(data.CanUseSkill(4, false).can);
  EXPECT_NE(data.CanUseSkill(4, false).why, "");
}

}  // namespace
