#pragma once
#include <vector>

#include "core/port.h"

struct ItemDataWrapper;

namespace Ring {
// The worn rings.
inline Port<std::vector<std::shared_ptr<ItemDataWrapper>>()> GetChatShowEquip{"RingCC.GetChatShowEquip"};
inline Port<int()> GetMaxLevel{"RingCC.GetMaxLevel"};
// Stage of the special ring of that item type; 0: none.
inline Port<int(int item_type)> GetSpecialStage{"RingCC.GetSpecialStage"};
// Stage of a worn ring, by kind (1: normal, 2: flame, 3: special) and slot; 0: none.
inline Port<int(int kind, int slot)> GetRingStage{"RingCC.GetRingStage"};
// {name, desc} of the skill that a special ring has at that level.
inline Port<Value(int ring, int level)> GetSpecialSkill{"RingCC.GetSpecialSkill"};
}  // namespace Ring
