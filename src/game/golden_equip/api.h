// What other features ask of golden equipment.
#pragma once
#include "core/port.h"

namespace GoldenEquip {
inline Port<int(int item_type, int stage)> GetModelId{"GoldenEquipCC.GetModelId"};  // its animation; 0: none
}  // namespace GoldenEquip
