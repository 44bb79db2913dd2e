// Popups that announce new items, equipment, skills and functions.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace PopupApi {
// For an item to use at once, and for equipment better than the worn one. The popup is deleted when the item leaves the bag.
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> ShowNewItem{"NewItemView.Show"};
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> DeleteNewItem{"NewItemView.Delete"};
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> ShowNewEquip{"NewEquipView.Show"};
inline Port<void(const std::shared_ptr<ItemDataWrapper>& item)> DeleteNewEquip{"NewEquipView.Delete"};
inline Port<void(int item_id)> ShowMade{"NewEquipView.ShowMade"};  // made by combining etc.; only shown
inline Port<void(int skill)> ShowNewSkill{"NewSkillView.Show"};    // it flies to its place on the skill bar
inline Port<Value(int id)> GetGodWeaponCfg{"GodWeaponCC.GetCfg"};  // {skillName, offset}
// Announces a new function, a row of `special_sys_open` in CLIENT_GAME_GLOBAL_CFG, when the server says that it has opened.
inline Port<void(const std::string& key)> DelayShowSpecial{"SysOpenView.DelayShowSpecial"};
}  // namespace PopupApi
