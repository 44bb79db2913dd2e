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
inline Port<void(int skill)> ShowNewSkill{"NewSkillView.Show"};  // it flies to its place on the skill bar
inline Port<void(const std::string& key)> DelayShowSpecial{
    "SysOpenView.DelayShowSpecial"};  // a function opened
}  // namespace PopupApi
