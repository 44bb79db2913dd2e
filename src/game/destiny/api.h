#pragma once
#include "core/port.h"

namespace Destiny {
// {type, value}; nil if there is none.
inline Port<Value(int slot, int attr_id)> GetEquipRandomAttr{"DestinyCC.GetEquipRandomAttr"};
// Percent by which a beast raises the attributes of pieces with its mark.
inline Port<int(int slot)> GetSlotAddRate{"DestinyCC.GetSlotAddRate"};
// How many god pieces of at least that grade the beast wears.
inline Port<int(int slot, int grade)> GetCountByLevel{"DestinyCC.GetCountByLevel"};
inline Port<int(int item_type)> GetLvByItemType{"DestinyCC.GetLvByItemCfg"};  // of the beast that can wear it
inline Port<int()> destiny_type{"DestinyCC.destiny_type"};                    // of the role; 0: none yet
}  // namespace Destiny
