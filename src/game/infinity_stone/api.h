/*
 * Declares the port through which other modules ask InfinityStoneCC whether it is open.
 */
#pragma once
#include "core/port.h"

namespace InfinityStone {
inline Port<bool()> IsOpen{"InfinityStoneCC.IsOpen"};
}  // namespace InfinityStone
