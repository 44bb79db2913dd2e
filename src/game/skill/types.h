// Conditions of skills, for the client and the local server.
#pragma once

struct SkillCond {  // `cond` of spellConds and trainConds
  enum Kind { Item = 3, Hp = 7, Mp = 8, Distance = 13, Exp = 21, MonsterDistance = 22, LineDistance = 35 };
};
