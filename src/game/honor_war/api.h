/*
 * Declares the port through which other modules ask HonorWarCC whether it is open.
 */
#pragma once
#include "core/port.h"

namespace HonorWar {
inline Port<bool()> IsHonorOpen{"HonorWarCC.IsHonorOpen"};
}  // namespace HonorWar
