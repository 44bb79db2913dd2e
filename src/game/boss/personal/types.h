// Bosses that the role fights alone, for the client and the local server.
#pragma once
#include "core/value.h"

inline bool CanFightPersonalBoss(const Value& row, int level, int circle) {
  return level >= row["needLev"].Int() && circle >= row["needCircle"].Int();
}
// From a day of the server on, bosses that were defeated before are swept. `killed`: row i is bit i - 1
inline bool CanSweepPersonalBoss(int row, int64_t killed, int open_days) {
  constexpr int kFirstDay = 7;
  return open_days >= kFirstDay && row > 0 && killed >> (row - 1) & 1;
}
