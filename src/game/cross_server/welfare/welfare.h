// Loot of the bosses of welfare, for client and local server.
#pragma once
#include "core/value.h"

// By the number of merges; if that has no row, the last one.
inline Value GetWelfareAwards(const Value& dungeon, int merges) {
  const Value by_merges = dungeon["showDrops"], awards = by_merges[merges];
  return awards ? awards : by_merges[int(by_merges.Count())];
}
