// Conditions, prices and yields of runes, for the client and the local server.
#pragma once
#include "core/require.h"

// `need`: needHeroLev of RuneConfig, {kind, value}
inline bool HasRuneLevel(const Value& need, int level, int circle) {
  constexpr int kCircle = 2;
  return (need[1].Int() == kCircle ? circle : level) >= need[2].Int();
}

// `consume`: of RuneConfig, one price for all, or one for each sex
inline Value GetRunePrice(const Value& consume, int sex) {
  return consume[consume.Count() > 1 ? sex + 1 : 1];
}

// From melting a rune; nil for the first stage.
inline Value GetRuneYield(int slot, int stage) {
  const Value yield = Cfg("RuneConfig")["decEquip"][slot]["stage"][stage - 1];
  return yield.Empty() ? Value() : yield;
}
