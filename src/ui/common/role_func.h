// What the player's own role and its server have reached, and what the role can pay.
#pragma once
#include <string>

#include "core/fn.h"
#include "ui/node.h"

namespace GlobalFunc {

// At least so far: a higher circle counts more than any level, and a merge more than any day since the last
// one.
bool CheckRoleLevelCond(int level = 0, int circle = 0);
bool CheckRoleLevelRang(int low, int high);
bool CheckCombineCond(int count = 0, int day = 0);

}  // namespace GlobalFunc
