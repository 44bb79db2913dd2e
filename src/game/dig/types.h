// What digging costs, for the client and the local server.
#pragma once
#include "core/require.h"

// `row`: of the corpse, in digLists. Each missing item costs nZuanShi diamonds.
inline int64_t CountDigItems(const Value& row) {
  return row["needZs"].Int() / Cfg("DigDeadMonsterCfg")["nZuanShi"].Int(1);
}
