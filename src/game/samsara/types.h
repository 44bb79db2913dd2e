// The exchange of levels for karma, for the client and the local server.
#pragma once
#include "core/require.h"

inline Value GetKarmaExchange(int level) {  // nil: the role's level is too low
  const Value cfg = Cfg("ReinSystemCfg");
  Value reached;
  if (level > cfg["minLevel"].Int())
    for (const Value& row : cfg["KarmaExchange"])
      if (row["level"].Int() <= level) reached = row;
  return reached;
}

class Player;
bool IsSamsaraWorn(Player& player, int slot);  // at the local server
