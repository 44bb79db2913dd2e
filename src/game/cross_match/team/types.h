// Teams of the arenas, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/require.h"

// `size`: the arena, of three or of five
inline int GetMostMembers(int size) { return size == 3 ? 3 : int(Cfg("Cross5V5BattleCfg")["maxMem"].Int()); }

// What the level of a team of five says: five stages of three ranks of three stars each.
struct FiveLevel {
  static constexpr int kStars = 3, kRanks = 3, kStages = 5, kTop = kStages * kRanks * kStars;
  int stage = 1, rank = 1, stars = 0;

  static FiveLevel Of(int level) {
    if (level <= 0) return {};
    const int before = std::min(level, kTop) - 1;
    return {before / (kRanks * kStars) + 1, before / kStars % kRanks + 1, before % kStars + 1};
  }
  bool HasReached(int other) const { return stars > 0 && stage >= other; }  // another stage
};
