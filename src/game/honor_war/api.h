// What other features ask of the war of honour.
#pragma once
#include "core/port.h"

namespace HonorWar {
inline Port<bool()> IsHonorOpen{"HonorWarCC.IsHonorOpen"};
}  // namespace HonorWar
