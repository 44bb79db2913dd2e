// The awards of the war for flags, for the client and the local server.
#pragma once
#include "core/require.h"

inline Value GetFlagRankAwards(int open_days) {
  const Value cfg = Cfg("GuildCaptureCfg");
  return cfg[open_days >= cfg["nOpenDay"].Int() ? "SevenRankAwards" : "rankAwards"];
}
