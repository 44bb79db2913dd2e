// A condition of battlefields, {kind, value}: reincarnation or a line of equipment.
#pragma once
#include "core/value.h"

struct BattleCond {
  bool met = false;
  std::string text, lack;  // for pages, and why the role can't enter
};
// A missing condition counts as not met.
BattleCond CheckBattleCond(const Value& cond);
