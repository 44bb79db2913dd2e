// How often a player's wings were broken and promoted, at the local server.
#pragma once
#include "core/list.h"

class Player;
struct WingUses {
  enum Kind { Break = 1, Promote };
  List<int> times;
};
void TellWingGains(Player& player);
