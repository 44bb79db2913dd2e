// What the treasure-seizing activity brings on a day of the server; client and local server read the same rows.
#pragma once
#include "core/value.h"

// The first row that still holds on that day, or else the last one.
inline Value GetDuoBaoAwards(const Value& rows, int open_days) {
  Value row;
  for (const Value& next : rows) {
    row = next;
    if (next["openDay"].Int() >= open_days) break;
  }
  return row;
}
