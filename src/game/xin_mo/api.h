// What other features ask of heart demons.
#pragma once
#include "core/port.h"

namespace XinMo {
inline Port<int(int item_type)> GetSlotByItemType{"XinMoCC.GetSlotByItemType"};
inline Port<int(int slot, int suit)> GetItemModel{"XinMoCC.GetItemModel"};  // its animation; 0: none
inline Port<int()> GetTotalLv{"XinMoCC.GetTotalLv"};                        // of all demons
}  // namespace XinMo
