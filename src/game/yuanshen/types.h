// The primordial spirit, for the client and the local server. A stage has eight positions with ten levels each.
#pragma once
#include "core/require.h"

namespace YuanShen {
constexpr int kPositions = 8, kTop = 10;
inline Value GetCfg() { return Cfg("YuanShenSystemCfg"); }
// Levels of a position, with those of all stages before.
inline int CountLevels(int stage, int level) { return (stage - 1) * kTop + level; }

// The exchange of the role's levels for experience: the highest row that its circle has reached; nil: none.
inline Value GetExchange(int circle) {
  Value best;
  for (const Value& row : GetCfg()["expExchange"])
    if (row["zsLv"].Int() <= circle) best = row;
  return best;
}
inline bool HasLevelsFor(const Value& exchange, int level) { return level > exchange["minLevel"].Int(); }
}  // namespace YuanShen
