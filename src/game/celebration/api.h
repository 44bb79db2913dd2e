// What other features ask of the celebration.
#pragma once
#include "core/port.h"

namespace Celebration {
inline Port<bool()> isOpen{"CelebrationCC.isOpen"};
}  // namespace Celebration
