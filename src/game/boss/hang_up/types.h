// Fighting wild bosses without the player, for the client and the local server.
#pragma once
#include <algorithm>
#include <cmath>

#include "core/value.h"

// `needs`: needLev of a place, {kind, least, most}
inline bool HasHangUpLevel(const Value& needs, int level, int circle) {
  constexpr int kLevel = 1;
  return (needs[1].Int() == kLevel ? level : circle) >= needs[2].Int();
}
// Seconds for each boss there, until its loot is collected.
inline int GetHangUpTime(const Value& place, double attack) {
  constexpr int kPicksUp = 5;
  return int(std::ceil(place["nKillTime"].Num() / std::max(attack, 1.))) + kPicksUp;
}
