// What other features ask of the god furnace.
#pragma once
#include "core/port.h"

namespace GodFurnace {
inline Port<int(int slot)> GetStageBySlot{"GodFurnaceCC.GetStageBySlot"};
}  // namespace GodFurnace
