// What other features ask of destiny.
#pragma once
#include "core/port.h"

namespace Destiny {
// {type, value}; nothing when there is none.
inline Port<Value(int slot, int attr_id)> GetEquipRandomAttr{"DestinyCC.GetEquipRandomAttr"};
}  // namespace Destiny
