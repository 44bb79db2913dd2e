#pragma once
#include "core/port.h"

namespace DragonEquip {
inline Port<std::string(int level)> GetPrefix{"DragonEquipCC.GetPrefix"};  // of item names
inline Port<int(int slot)> GetFlag{"DragonEquipCC.GetFlag"};               // the level of a base slot
}  // namespace DragonEquip
