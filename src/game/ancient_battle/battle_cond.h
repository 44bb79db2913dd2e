// What battlefields ask of a role: {kind, value}, of reincarnation or of a line of equipment.
#pragma once
#include "core/value.h"

struct BattleCond {
  bool met = false;
  std::string text, lack;  // for pages, and why the role is refused
};
// Nothing at all is never met.
BattleCond CheckBattleCond(const Value& cond);
