/*
 * Declares a bool port through which other code queries AncientRockCC.
 */
#pragma once
#include "core/port.h"

namespace AncientRock {
inline Port<bool()> IsRockOpen{"AncientRockCC.IsRockOpen"};
}  // namespace AncientRock
