// What other features ask of the rebirth of dragon equipment.
#pragma once
#include "core/port.h"

namespace DragonEquip {
inline Port<std::string(int level)> GetPrefix{"DragonEquipCC.GetPrefix"};  // of the names of items
inline Port<int(int slot)> GetFlag{"DragonEquipCC.GetFlag"};               // the level of a base slot
}  // namespace DragonEquip
