// What other features ask of the god equipment event.
#pragma once
#include "core/port.h"

namespace GodEquipAct {
inline Port<bool()> IsDone{"GodEquipActCC.IsDone"};
}  // namespace GodEquipAct
