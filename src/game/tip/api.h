// What other features ask of item tips. What a tip says of an item, and what can be done there, each feature adds by itself:
// see ui/equip/tip_section.h.
#pragma once
#include "core/port.h"
#include "game/tip/types.h"

struct ItemDataWrapper;

namespace TipApi {
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, EquipTip::FromView from)> OpenItem{
    "TipCtrl.OpenItem"};
// With what sections and buttons of its features ask for: {slot = 3}.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, EquipTip::FromView from, const Value& param)>
    OpenWith{"TipCtrl.OpenWith"};
// Whatever it could do there is over.
inline Port<void(EquipTip::FromView from)> CloseFrom{"TipCtrl.CloseFrom"};
// What is worn in a slot of its line, to take it off or change it.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, int slot)> OpenWorn{"TipCtrl.OpenWorn"};
// One of a stack, or all of it; items that open a window, ask something or can't be used now do so.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item, bool whole_stack)> ClickUse{
    "TipCtrl.ClickUse"};
inline Port<void(int item_id)> OpenWayTipById{"TipCtrl.OpenWayTipById"};  // where it can be had
// A dialog that sells it: {item = 600}, or {goods = 10009} for certain goods, or {exchange = {index, nItemId, consume}} for what the
// treasure hunt has brought. Optional: currency, see tagAwardType; count, to begin
// with; button, a text for it, and then what is bought is used at once.
inline Port<void(const Value& what)> OpenQuickBuyItem{"TipCtrl.OpenQuickBuyItem"};
}  // namespace TipApi
