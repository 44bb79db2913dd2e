#pragma once
#include "core/port.h"

namespace XinMo {
inline Port<int(int item_type)> GetSlotByItemType{"XinMoCC.GetSlotByItemType"};
inline Port<int(int slot, int suit)> GetItemModel{"XinMoCC.GetItemModel"};  // animation of a piece
inline Port<int()> GetTotalLv{"XinMoCC.GetTotalLv"};                        // of all demons
}  // namespace XinMo
