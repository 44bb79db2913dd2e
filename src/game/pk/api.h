// What other features ask of fights between players.
#pragma once
#include "core/port.h"

namespace Pk {
inline Port<void(int mode)> SendMode{
    "PKCC.SendMode"};  // whom the player attacks, see GameEnum::ATTACK_MODE_PEACE
}
