// The awards for guilds that hurt the world boss most, for the client and the local server.
#pragma once
#include "core/require.h"

inline Value GetBossGuildAwards(int open_days) {
  const Value cfg = Cfg("WorldBossCfg");
  return cfg[open_days >= cfg["nOpenDay"].Int() ? "SecGuildlist" : "Guildlist"];
}
