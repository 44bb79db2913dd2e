// Teams of the arenas, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/require.h"

// Most members of a team. `size`: 3 or 5, as the arena needs them
inline int GetMostMembers(int size) { return size == 3 ? 3 : int(Cfg("Cross5V5BattleCfg")["maxMem"].Int()); }

// Awards of the table for so many merges of the server: of the last row whose `combinTimes` allows them; nil: none
inline Value GetMergeAwards(const Value& rows, int merges) {
  Value awards;
  for (const Value& row : rows)
    if (row["combinTimes"].Int() >= merges) awards = row["awards"];
  return awards;
}

// The level of a team of five: five stages with three ranks each, of three stars each.
struct FiveLevel {
  static constexpr int kStars = 3, kRanks = 3, kStages = 5, kTop = kStages * kRanks * kStars;
  int stage = 1, rank = 1, stars = 0;

  static FiveLevel Of(int level) {
    if (level <= 0) return {};
    const int before = std::min(level, kTop) - 1;
    return {before / (kRanks * kStars) + 1, before / kStars % kRanks + 1, before % kStars + 1};
  }
  bool HasReached(int wanted) const { return stars > 0 && stage >= wanted; }  // a stage
};
