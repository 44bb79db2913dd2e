// What other features ask of the second temple's bosses on cross servers.
#pragma once
#include "core/port.h"

namespace CrossServerZZBH {
inline Port<void(int stage)> AutoRemind{"CrossServerZZBHCC.AutoRemind"};  // of the tiger's whole set, which may open one
}  // namespace CrossServerZZBH
