// What other features ask of special rings.
#pragma once
#include "core/port.h"

namespace Ring {
inline Port<int()> GetMaxLevel{"RingCC.GetMaxLevel"};
}  // namespace Ring
