// Conditions for the role's level and the server's merges.
#pragma once
#include <string>

#include "core/fn.h"
#include "ui/node.h"

namespace GlobalFunc {

// At least that much: the circle counts before the level, and the number of merges before the days since the
// last one.
bool CheckRoleLevelCond(int level = 0, int circle = 0);
bool CheckRoleLevelRang(int low, int high);
bool CheckCombineCond(int count = 0, int day = 0);

}  // namespace GlobalFunc
