// What other features ask of the mines.
#pragma once
#include "core/port.h"

namespace Mining {
inline Port<bool()> inMiningFB{"MiningCC.inMiningFB"};
}  // namespace Mining
