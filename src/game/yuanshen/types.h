// The primordial spirit, for the client and the local server. A stage has eight positions with ten levels each.
#pragma once
#include "core/require.h"

namespace YuanShen {
constexpr int kPositions = 8, kTop = 10;
inline Value GetCfg() { return Cfg("YuanShenSystemCfg"); }
// {needExp, attrs} of a position; nil above the top.
inline Value GetLevel(int position, int stage, int level) {
  return GetCfg()["posLv"][position][stage][level];
}
// A position without levels in a stage keeps the attributes of the stage before.
inline Value GetAttrs(int position, int stage, int level) {
  return (level ? GetLevel(position, stage, level) : GetLevel(position, stage - 1, kTop))["attrs"];
}
// The recipes of a slot, from 0: {needTakeOnItem, nItemId, consume, yuanshenLv}.
inline Value GetRecipes(int slot) { return Cfg("YuanShenEquipCombinCfg")[slot + 1]["allLev"]; }

// The exchange of the role's levels for experience: the highest row that its circle has reached; nil: none.
inline Value GetExchange(int circle) {
  Value best;
  for (const Value& row : GetCfg()["expExchange"])
    if (row["zsLv"].Int() <= circle) best = row;
  return best;
}
inline bool HasLevelsFor(const Value& exchange, int level) { return level > exchange["minLevel"].Int(); }
}  // namespace YuanShen
