// What other features ask of dream treasures.
#pragma once
#include "core/port.h"

namespace Dream {
inline Port<int()> wheel2ShowID{"DreamCC.wheel2ShowID"};  // 0: the second wheel is hidden
}  // namespace Dream
