// What the local server knows of how often a player's wings were broken and promoted.
#pragma once
#include "core/list.h"

class Player;
struct WingUses {
  enum Kind { Break = 1, Promote };
  List<int> times;
};
void TellWingGains(Player& player);
