// What the glutton gains from its food, for the client and the local server.
#pragma once
#include <cmath>

#include "core/require.h"

inline int64_t GetBonusPower(int64_t power, bool has_first_skill) {  // on top of `power`
  const double rate = has_first_skill ? Cfg("TaoTieSystemCfg")["skillListCfg"][1]["value"].Num() : 0;
  return int64_t(std::ceil(double(power) * rate / 100));
}
