// What the bosses of welfare leave, as client and local server know it.
#pragma once
#include "core/value.h"

// By how often the server was merged; before the first and beyond the last row as in the last.
inline Value GetWelfareAwards(const Value& dungeon, int merges) {
  const Value by_merges = dungeon["showDrops"], awards = by_merges[merges];
  return awards ? awards : by_merges[int(by_merges.Count())];
}
