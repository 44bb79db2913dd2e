#pragma once
#include "core/require.h"

inline Value GetExchangeRound(int kind, int period) {  // {allEquip}; nil: there is no such round
  return Require("scripts/config/server/config/SubSystem/EquipChangeGold/reward/Reward" +
                 std::to_string(kind))[1][period];
}
