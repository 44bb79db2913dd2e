#pragma once
#include "core/require.h"

inline Value GetExchangeRound(int kind, int period) {  // {allEquip}; nil: there is no such round
  const std::string rounds =
      "scripts/config/server/config/SubSystem/EquipChangeGold/reward/Reward" + std::to_string(kind);
  return HasModule(rounds) ? Require(rounds)[1][period] : Value();
}
