// What other features ask of wings.
#pragma once
#include "core/port.h"

namespace WingApi {
inline Port<int()> GetCurrBreakTimes{"WingPromoteCC.GetCurrBreakTimes"};
// How many pieces of at least that grade the role's wings wear, in line 1 (lesser ones) or 2 (those of gods).
inline Port<int(int grade, int line)> GetCountByLevel{"WingCC.GetCountByLevel"};
}  // namespace WingApi
