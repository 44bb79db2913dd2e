// The bottle of experience, for the client and the local server.
#pragma once
#include "core/require.h"

// Kills that the bottle holds: bottles that were drunk today have taken theirs.
inline int CountBottled(int kills, int left_today) {
  const Value cfg = Cfg("ExpBottleCfg");
  return kills - int((cfg["maxTimes"].Int() - left_today) * cfg["perKillNum"].Int());
}
inline int64_t GetBottleExp(int level) {
  for (const Value& row : Cfg("ExpBottleCfg")["expList"])
    if (level >= row["levelList"][1].Int() && level <= row["levelList"][2].Int()) return row["addExp"].Int();
  return 0;
}
