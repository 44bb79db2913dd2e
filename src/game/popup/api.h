// The popups that announce what the player has just got.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace PopupApi {
// An item to use at once, and equipment that is better than what is worn. Gone again from the bag, it needs no popup.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> ShowNewItem{"NewItemView.Show"};
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> DeleteNewItem{"NewItemView.Delete"};
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> ShowNewEquip{"NewEquipView.Show"};
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> DeleteNewEquip{"NewEquipView.Delete"};
inline Port<void(int item_id)> ShowMade{"NewEquipView.ShowMade"};  // by mixing or the like; it is only shown
inline Port<void(int skill)> ShowNewSkill{"NewSkillView.Show"};    // it flies to its place on the skill bar
inline Port<Value(int id)> GetGodWeaponCfg{"GodWeaponCC.GetCfg"};  // {name, offset}
// A function has opened: a row of the table SysOpenCfg, which its feature keeps with its other data,
// "scripts/config/global/SysOpenCfg/zhenfa.tbl": {ZhenFa1 = {view = "ZhenFa", desc = "..."}}. One that is
// named like its window needs no `view`. Of most the server tells some time after they have opened, by the message `told`:
// its system, its command, and its bytes. The others are told by themselves, at the level that opens their window.
inline Port<void(const std::string& key)> DelayShowSpecial{"SysOpenView.DelayShowSpecial"};
}  // namespace PopupApi
