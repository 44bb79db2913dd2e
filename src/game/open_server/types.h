// The spending event of a new server, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/require.h"

// The set of awards of that day. Before the event it is the first, after it the last one.
inline int GetSpendingSet(int open_days) {
  const Value cfg = Cfg("XiaoHaoSongLiCfg");
  const int64_t day = open_days - cfg["openServerDay"].Int() + 1;
  return int(std::max<int64_t>(std::min(day, int64_t(cfg["consumeReward"].Count())), 1));
}
