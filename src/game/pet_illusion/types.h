// Other looks of the battle pet and of wings, for the client and the local server.
#pragma once
#include "core/require.h"

struct LookState {
  enum Line { Pet = 1, Wing, kLines = Wing };
  uint32_t learnt[kLines + 1] = {};  // a bit each
  int pet = 0;                       // look of the pet; 0: its own

  static Value GetCfg(int line) { return Cfg("IllusionCfg")[line]; }
  bool Has(int line, int look) const { return look > 0 && look < 32 && learnt[line] >> look & 1; }
  // Bonus on the levels of a heart demon: 0.1 is 10%.
  double GetDemonRate(int demon) const {
    double rate = 0;
    int look = 0;
    for (const Value& row : GetCfg(Pet))
      if (Has(Pet, ++look) && row["demon"].Int() == demon) rate += row["demonRate"].Num() / 100;
    return rate;
  }
};
