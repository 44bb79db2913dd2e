// What is exchanged in the rounds of a kind.
#pragma once
#include "core/require.h"

inline Value GetExchangeRound(int kind, int period) {  // {allEquip}; nothing: there is no such round
  return Require("scripts/config/server/config/SubSystem/EquipChangeGold/reward/Reward" +
                 std::to_string(kind))[1][period];
}
