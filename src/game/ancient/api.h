// The equipment of gods, whose slots are shared with other lines.
#pragma once
#include "core/port.h"

class Series;
struct ItemDataWrapper;

namespace Ancient {
// Null if the slot is empty.
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetSlotData{"AncientCC.GetSlotData"};
// Worn pieces of at least that grade, from the weapon to the shoes. An empty slot counts as grade 0.
inline Port<int(int grade)> GetCountByLevel{"AncientCC.GetCountByLevel"};
inline Port<void(int slot, const Series& item)> SendDressReq{"AncientCC.SendDressReq"};
inline Port<void(int slot)> SendOffReq{"AncientCC.SendOffReq"};
inline Port<std::string(int slot)> GetBigImage{"AncientCC.GetBigImage"};  // of a slot; both hands share one
inline Port<std::vector<int>(int item_type)> GetSlotsFor{"AncientCC.GetSlotsFor"};  // the worse hand first
// The first of these items that fits the slot; 0: none.
inline Port<int(const Value& items, int slot)> FindFor{"AncientCC.FindFor"};
inline const Event<> EventEquip{"AncientCC.EventEquip"};  // the worn pieces have changed
}  // namespace Ancient
