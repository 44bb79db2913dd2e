// What the login asks of the loads on the way into the game.
#pragma once
#include "core/port.h"

namespace Perload {
// Told at each step, at last with 100.
inline Port<void(Fn<void(double percent)> progress)> Start{"PerloadCtrl.Start"};
}  // namespace Perload
