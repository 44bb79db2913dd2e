// The packs of a day, for the client and the local server.
#pragma once
#include "core/value.h"

inline Value GetDirectPacks(const Value& cfg, int open_days) {
  const Value today = cfg["Reward"][open_days - cfg["OpenServerDay"].Int() + 1];
  return today ? today : cfg["Reward"][1];
}
