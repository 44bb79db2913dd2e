// What other features ask of skills.
#pragma once
#include "core/port.h"

namespace SkillApi {
inline Port<bool()> IsLearnExtOne{"SkillData.IsLearnExtOne"};  // the profession's extra skill
inline Port<bool()> GetIsLearnConnectSkill{"SkillData.GetIsLearnConnectSkill"};

inline Port<void(int64_t obj_id)> CheckCollectObj{"SkillCC.CheckCollectObj"};  // it is gone

constexpr int CONNECT_SKILL_LIST[] = {9000, 9001, 9002};  // the combo that each profession's player presses
inline Port<double(int skill)> GetSkillCD{"SkillData.GetSkillCD"};  // when it can be used again, on the game clock

constexpr int SKILL_CHONGZHUANG = 5;  // a charge
inline Port<double(int skill)> GetSkillActionTime{"SkillData.SKILL_ACTION_TIME"};  // seconds; 0: as a plain attack
inline Port<Value(int skill, int level)> GetSkillLvCfg{"SkillData.GetSkillLvCfg"};
inline Port<bool(int skill)> isConnectSkillSub{"SkillData.isConnectSkillSub"};  // it follows up in a combo
// The bodies of the poses in which combos are fought, by profession and sex, and that of the last one, by sex.
constexpr int CONNECT_SKILL_RES[][2] = {{90010, 90011}, {90020, 90021}, {90030, 90031}};
constexpr int SKILL_YITIAN_RES[] = {90000, 90001};
}  // namespace SkillApi
