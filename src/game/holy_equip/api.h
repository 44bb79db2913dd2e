// What other features ask of holy equipment.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace HolyEquip {
inline Port<int()> suitLv{"HolyEquipCC.suitLv"};
inline const Event<> EventDress{"HolyEquipCC.EventDress"};    // the role wears something else of it
inline Port<int()> GetTurtleLv{"HolyTurtleCC.GetSuitLv"};     // of the turtle's suit
inline Port<int()> GetBirdStage{"HolyEquipCC.GetBirdStage"};  // of all its pieces together
// {type, value} of each of its holyTigerAttr.
inline Port<Value(const std::shared_ptr<ItemDataWrapper>& item)> GetTigerAttr{"HolyEquipCC.GetTigerAttr"};
// The piece that is worn in a place of the line to which pieces of that type belong; none: it is empty.
inline Port<std::shared_ptr<ItemDataWrapper>(int type, int place)> GetVo{"HolyEquipCC.GetVo"};
}  // namespace HolyEquip
