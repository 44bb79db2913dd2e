// What digging costs, for the client and the local server.
#pragma once
#include "core/require.h"

// Items that one dig takes. `row`: the corpse's row of digLists.
inline int64_t CountDigItems(const Value& row) {
  return row["needZs"].Int() / Cfg("DigDeadMonsterCfg")["nZuanShi"].Int(1);
}
