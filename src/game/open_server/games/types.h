// Games of a new server, for the client and the local server.
#pragma once
#include "core/require.h"

inline Value GetEggAwards(int open_days) {
  const Value cfg = Cfg("LuckyGoldenEggsCfg");
  return cfg["smashEggsRewardCfg"][open_days - cfg["openDay"].Int() + 1];
}

namespace MagicArray {
constexpr double kFree = 19.75 * 3600;  // when its boss breaks free: seconds of the day
constexpr int kPoint = 13;              // the transfer point of the scene where it does
inline int GetBossRow(int layers) {     // for so many open layers
  int place = 0, now = 1;
  for (const Value& row : Cfg("MagicArrayCfg")["bossLists"])
    if (++place; row["needCount"].Int() <= layers) now = place;
  return now;
}
}  // namespace MagicArray
