// What other features ask of destiny.
#pragma once
#include "core/port.h"

namespace Destiny {
// {type, value}; nothing when there is none.
inline Port<Value(int slot, int attr_id)> GetEquipRandomAttr{"DestinyCC.GetEquipRandomAttr"};
// Percent that a beast adds to what the pieces with its mark give.
inline Port<int(int slot)> GetSlotAddRate{"DestinyCC.GetSlotAddRate"};
// Worn pieces of gods of a beast, of at least that grade.
inline Port<int(int slot, int grade)> GetCountByLevel{"DestinyCC.GetCountByLevel"};
inline Port<int(int item_type)> GetLvByItemType{"DestinyCC.GetLvByItemCfg"};  // of the slot that takes it
inline Port<int()> destiny_type{"DestinyCC.destiny_type"};                    // of the role; 0: none yet
}  // namespace Destiny
