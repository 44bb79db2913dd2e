// What other features ask of the equipment of gods. Lines that share its slots build on this.
#pragma once
#include "core/port.h"

class Series;
struct ItemDataWrapper;

namespace Ancient {
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetSlotData{
    "AncientCC.GetSlotData"};  // none: it is empty
// Worn pieces of at least that grade, from the weapon to the shoes.
inline Port<int(int grade)> GetCountByLevel{"AncientCC.GetCountByLevel"};
inline Port<void(int slot, const Series& item)> SendDressReq{"AncientCC.SendDressReq"};
inline Port<void(int slot)> SendOffReq{"AncientCC.SendOffReq"};
inline Port<std::string(int slot)> GetBigImage{"AncientCC.GetBigImage"};  // of a slot; both hands share one
inline const Event<> EventEquip{"AncientCC.EventEquip"};                  // something else is worn
}  // namespace Ancient
