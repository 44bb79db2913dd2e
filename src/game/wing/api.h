// What other features ask of wings.
#pragma once
#include "core/port.h"

namespace WingApi {
inline Port<int()> GetCurrBreakTimes{"WingPromoteCC.GetCurrBreakTimes"};
// What the role's wings wear, in line 1 (lesser pieces) or 2 (those of gods): how many of at least that grade, and the item in a
// place; 0: it is empty.
inline Port<int(int grade, int line)> GetCountByLevel{"WingCC.GetCountByLevel"};
inline Port<int(int line, int pos)> GetEquipId{"WingCC.GetEquipId"};
}  // namespace WingApi
