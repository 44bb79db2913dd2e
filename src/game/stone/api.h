// What other features ask of gems.
#pragma once
#include "core/port.h"

namespace Stone {
inline Port<int()> GetAllStoneLevel{"StoneData.GetAllStoneLevel"};  // the sum of those that are set
}  // namespace Stone
