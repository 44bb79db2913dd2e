// Default skills of each profession, in places 1 to 4 of the skill bar.
#pragma once
#include "game/skill/api.h"

constexpr int DefalutSkillBarSet[][4] = {
    {SkillApi::SKILL_CHONGZHUANG, SkillApi::SKILL_LIEHUO, SkillApi::SKILL_BANYUE, SkillApi::SKILL_CISHA},
    {SkillApi::SKILL_KANGJU, SkillApi::SKILL_LEIDIAN, SkillApi::SKILL_BING, SkillApi::SKILL_FIRE},
    {SkillApi::SKILL_SHENGJIA, SkillApi::SKILL_HUOFU, SkillApi::SKILL_ZHILIAO, SkillApi::SKILL_QIGONG}};
