// Loads between login and game.
#pragma once
#include "core/port.h"

namespace Perload {
// Calls `progress` after each load, at last with 100.
inline Port<void(Fn<void(double percent)> progress)> Start{"PerloadCtrl.Start"};
}  // namespace Perload
