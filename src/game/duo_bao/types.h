// Treasure-seizing: its box, and its awards by the server's age, for client and local server.
#pragma once
#include "core/value.h"

constexpr int kDuoBaoBox = 1181;  // the chest, as an item on the ground

// The first row that still holds on that day, or else the last one.
inline Value GetDuoBaoAwards(const Value& rows, int open_days) {
  Value row;
  for (const Value& next : rows) {
    row = next;
    if (next["openDay"].Int() >= open_days) break;
  }
  return row;
}
