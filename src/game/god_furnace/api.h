#pragma once
#include "core/port.h"

namespace GodFurnace {
inline Port<int(int slot)> GetStageBySlot{"GodFurnaceCC.GetStageBySlot"};
inline Port<int64_t(int award_type)> GetMyCount{"GodFurnaceCC.GetMyCount"};  // of its own points
inline const Event<void(int slot, int level)> EventUpgrade{"GFEventUpgrade"};
}  // namespace GodFurnace
