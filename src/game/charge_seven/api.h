/*
 * Lets other modules ask whether the gifts are all got, through a port that ChargeSevenCC
 * provides.
 */
#pragma once
#include "core/port.h"

namespace ChargeSeven {
inline Port<bool()> IsGotAll{"ChargeSevenCC.IsGotAll"};
}  // namespace ChargeSeven
