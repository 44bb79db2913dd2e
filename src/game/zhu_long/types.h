// Dragon casting, for the client and the local server.
#pragma once
#include "core/require.h"

namespace DragonCasting {
constexpr int kParts = 7, kPlaces = 6, kGroups = 2;  // kPlaces: of each group in a part

// {allPos = {{allLev = {{needLev, item, consume, props}...}}...}, suitLists, godSuits}; nil: the server doesn't cast these pieces.
inline Value GetCfg(int part) {
  const std::string path =
      "scripts/config/server/config/SubSystem/EquipSuit/CastDragon/dragon" + std::to_string(part);
  return HasModule(path) ? Require(path)[1] : Value();
}
}  // namespace DragonCasting
