// Dragon casting, for the client and the local server.
#pragma once
#include "core/require.h"

namespace DragonCasting {
constexpr int kParts = 7, kPlaces = 6, kGroups = 2;  // kPlaces: of each group in a part

// {allPos = {{allLev = {{needLev, item, consume, props}...}}...}, suitLists, godSuits}
inline Value GetCfg(int part) {
  return Require("scripts/config/server/config/SubSystem/EquipSuit/CastDragon/dragon" +
                 std::to_string(part))[1];
}
}  // namespace DragonCasting
