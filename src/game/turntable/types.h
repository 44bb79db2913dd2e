// The days of the turntable, for the client and the local server.
#pragma once
#include "core/require.h"

inline int64_t GetTurntableDay(int open_days) {
  return open_days - Cfg("LimitTimeTurntableCfg")["OpenServerDay"].Int() + 1;
}
