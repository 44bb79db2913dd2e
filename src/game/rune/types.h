// The condition for raising runes, for the client and the local server.
#pragma once
#include "core/value.h"

// `need`: needHeroLev of RuneConfig, {kind, value}
inline bool HasRuneLevel(const Value& need, int level, int circle) {
  constexpr int kCircle = 2;
  return (need[1].Int() == kCircle ? circle : level) >= need[2].Int();
}
