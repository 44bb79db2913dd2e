// What other features ask of special rings.
#pragma once
#include "core/port.h"

namespace Ring {
inline Port<int()> GetMaxLevel{"RingCC.GetMaxLevel"};
// Of the place for special rings of that kind; 0: it is still empty.
inline Port<int(int item_type)> GetSpecialStage{"RingCC.GetSpecialStage"};
}  // namespace Ring
