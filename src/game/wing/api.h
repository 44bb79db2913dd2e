#pragma once
#include "core/port.h"

namespace WingApi {
inline Port<int()> GetCurrBreakTimes{"WingPromoteCC.GetCurrBreakTimes"};
// The number of worn pieces of at least this grade, in line 1 (lesser ones) or 2 (those of gods).
inline Port<int(int grade, int line)> GetCountByLevel{"WingCC.GetCountByLevel"};
}  // namespace WingApi
