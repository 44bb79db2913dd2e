// What other features ask of rewards for recharging.
#pragma once
#include "core/port.h"

namespace Charge {
inline Port<bool()> CheckSuccessionDone{"ChargeCC.CheckSuccessionDone"};
}  // namespace Charge
