// Opens item tips. Each feature adds its own sections and buttons, see ui/equip/tip_section.h.
#pragma once
#include "core/port.h"
#include "game/tip/types.h"

struct ItemDataWrapper;

namespace TipApi {
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, EquipTip::FromView from)> OpenItem{
    "TipCtrl.OpenItem"};
// `param`: data for the sections and buttons of features, such as {slot = 3}; `job`: the profession of the player who wears it.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, EquipTip::FromView from, const Value& param)>
    OpenWith{"TipCtrl.OpenWith"};
// Closes a tip that was opened there.
inline Port<void(EquipTip::FromView from)> CloseFrom{"TipCtrl.CloseFrom"};
// The tip of a worn piece, to take it off or change it. `slot`: in its line.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, int slot)> OpenWorn{"TipCtrl.OpenWorn"};
// Uses one item of the stack, or all. Some items open a window or ask first.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, bool whole_stack)> ClickUse{
    "TipCtrl.ClickUse"};
inline Port<void(int item_id)> OpenWayTipById{"TipCtrl.OpenWayTipById"};  // ways to get it
// The dialog that sells an item: {item = 600}, or {goods = 10009} for certain goods, or {exchange = {index, nItemId, consume}} for an offer
// of the treasure hunt. Optional: currency, see tagAwardType; button, a text for it: the item is then used at once.
inline Port<void(const Value& what)> OpenQuickBuyItem{"TipCtrl.OpenQuickBuyItem"};
}  // namespace TipApi
