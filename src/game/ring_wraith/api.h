// What other features ask of ring wraiths.
#pragma once
#include "core/port.h"

namespace RingWraith {
inline Port<std::string(int suit, int stage)> GetStageName{"RingWraithCC.GetStageName"};
}  // namespace RingWraith
