// What other features ask of dragon-slaying equipment.
#pragma once
#include "core/port.h"

namespace TuLongEquip {
inline Port<int(int item_type, int level)> GetItemMovie{
    "TuLongEquipCC.GetItemMovie"};  // its animation; 0: none
}  // namespace TuLongEquip
