// What other features ask of special rings.
#pragma once
#include <vector>

#include "core/port.h"

struct ItemDataWrapper;

namespace Ring {
inline Port<std::vector<std::shared_ptr<ItemDataWrapper>>()> GetChatShowEquip{
    "RingCC.GetChatShowEquip"};  // all that are worn
inline Port<int()> GetMaxLevel{"RingCC.GetMaxLevel"};
// Of the place for special rings of that kind; 0: it is still empty.
inline Port<int(int item_type)> GetSpecialStage{"RingCC.GetSpecialStage"};
// Of a ring that is worn, by its kind (1: the usual ones, 2: that of flames, 3: special ones) and its slot there; 0: none.
inline Port<int(int kind, int slot)> GetRingStage{"RingCC.GetRingStage"};
// {name, desc} of the skill that a special ring has at that level.
inline Port<Value(int ring, int level)> GetSpecialSkill{"RingCC.GetSpecialSkill"};
}  // namespace Ring
