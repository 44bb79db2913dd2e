/*
 * Lets other features ask through a port whether the turntable is done.
 */
#pragma once
#include "core/port.h"

namespace InvestTurntable {
inline Port<bool()> IsDone{"InvestTurntableCC.IsDone"};
}  // namespace InvestTurntable
