// What other features ask of item tips.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace EquipTip {
enum FromView { FROM_NORMAL, FROM_METHOD_PAGE };  // where a tip is opened: it decides what can be done there
}

namespace TipApi {
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, EquipTip::FromView from)> OpenItem{
    "TipCtrl.OpenItem"};
// What is worn in a slot of its line, to take it off or change it.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, int slot)> OpenWorn{"TipCtrl.OpenWorn"};
inline Port<void(int item_id)> OpenWayTipById{"TipCtrl.OpenWayTipById"};  // where it can be had
inline Port<void(int item_id, int price_type)> OpenQuickBuyItem{"TipCtrl.OpenQuickBuyItem"};
}  // namespace TipApi
