// Blessings, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/require.h"

namespace Blessing {
enum Kind { Exp = 1, Gold };

inline bool IsEarly(int open_days) { return open_days <= Cfg("BlessingCfg")["openDay"].Int(); }
inline int GetMost(int kind) {  // a day
  return int(Cfg("BlessingCfg")[kind == Exp ? "maxCount" : "YbMaxCount"].Int());
}
inline Value GetNext(int kind, int open_days, int left) {  // {consume, awards}
  const Value cfg = Cfg("BlessingCfg"),
              day = cfg["blessingList"][std::min<int64_t>(open_days, cfg["openDay"].Int())];
  return day[kind == Exp ? "expBless" : "ybBless"][std::min(GetMost(kind) - left + 1, GetMost(kind))];
}
}  // namespace Blessing
