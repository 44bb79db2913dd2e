// Heart demons, for the client and the local server.
#pragma once
#include <algorithm>

#include "core/require.h"

constexpr int kDemons = 6;
// The number that can be woken: one more each day after a merge, and all after some merges.
inline int CountDemons(int merges, int merged_days) {
  return merges > Cfg("DemonsCfg")["combinTimes"].Int() ? kDemons : std::min(merged_days, kDemons);
}

class Player;
void TellDemonGains(Player& player);  // updates their attributes; called when another feature changes them
