// What other features ask of skills.
#pragma once
#include "core/port.h"

namespace SkillApi {
inline Port<bool()> IsLearnExtOne{"SkillData.IsLearnExtOne"};  // the profession's extra skill
inline Port<bool()> GetIsLearnConnectSkill{"SkillData.GetIsLearnConnectSkill"};
}  // namespace SkillApi
