// What other features ask of ancient rocks.
#pragma once
#include "core/port.h"

namespace AncientRock {
inline Port<bool()> IsRockOpen{"AncientRockCC.IsRockOpen"};
}  // namespace AncientRock
