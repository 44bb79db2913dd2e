#pragma once
#include "core/port.h"

namespace TuLongEquip {
inline Port<int(int item_type, int level)> GetItemMovie{
    "TuLongEquipCC.GetItemMovie"};  // animation of the item
}  // namespace TuLongEquip
