// The gifts of a day, for the client and the local server.
#pragma once
#include "core/require.h"

inline Value GetValueGifts(int open_days) {  // {buyAwards}
  const Value cfg = Cfg("SuperPreferentialGiftCfg"), cycle = cfg["cycleAwards"];
  const int64_t since = open_days - cfg["StartDay"].Int();
  if (since < 0) return cfg["SixDayAwards"][open_days];
  return cycle.Empty() ? Value() : cycle[since % int64_t(cycle.Count()) + 1];
}
