#pragma once
#include "core/port.h"

namespace Pk {
// Sets the PK mode, see GameEnum::ATTACK_MODE_PEACE.
inline Port<void(int mode)> SendMode{"PKCC.SendMode"};
}  // namespace Pk
