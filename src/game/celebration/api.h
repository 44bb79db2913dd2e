/*
 * Lets other modules ask whether the celebration is open.
 */
#pragma once
#include "core/port.h"

namespace Celebration {
inline Port<bool()> isOpen{"CelebrationCC.isOpen"};
}  // namespace Celebration
