#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace HolyEquip {
inline Port<int()> suitLv{"HolyEquipCC.suitLv"};              // of the dragon's suit
inline const Event<> EventDress{"HolyEquipCC.EventDress"};    // the role's pieces have changed
inline Port<int()> GetTurtleLv{"HolyTurtleCC.GetSuitLv"};     // of the turtle's suit
inline Port<int()> GetBirdStage{"HolyEquipCC.GetBirdStage"};  // of all its pieces together
// {type, value} of each of its holyTigerAttr.
inline Port<Value(const std::shared_ptr<ItemDataWrapper>& item)> GetTigerAttr{"HolyEquipCC.GetTigerAttr"};
// The worn piece where an item of that type and suitId goes; null: none.
inline Port<std::shared_ptr<ItemDataWrapper>(int type, int suit_id)> GetVo{"HolyEquipCC.GetVo"};
}  // namespace HolyEquip
