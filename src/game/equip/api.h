#pragma once
#include "core/port.h"

class Series;
struct ItemCfg;
struct ItemDataWrapper;

namespace EquipApi {
// Whether the role fulfils the conditions of an item, such as its level and profession.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item)> CanEquip{"EquipData.CanEquip"};
// Whether something forbids the role to use the item now; `relaxed` ignores levels.
inline Port<bool(const std::shared_ptr<const ItemCfg>& cfg, bool relaxed)> CheckHasLimit{
    "EquipData.CheckHasLimit"};
// Better than the worn piece; `early`: also while the role's level is too low for it.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item, bool early)> GetIsBetterEquip{
    "EquipData.GetIsBetterEquip"};
// The same for a drop, of which only the kind is known: marks, fusing and the like don't count.
inline Port<bool(const std::shared_ptr<const ItemCfg>& cfg)> GetIsBetterKind{"EquipData.GetIsBetterKind"};
inline Port<std::shared_ptr<ItemDataWrapper>(const Series& series)> GetEquipBySeries{
    "EquipData.GetEquipBySeries"};
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetEquipDataBySolt{"EquipData.GetEquipDataBySolt"};

inline Port<int(int item_type, int hand)> GetEquipSlotByType{
    "EquipData.GetEquipSlotByType"};  // -1: not for these slots
// An example of an item of that grade for the slot; 0: there is none.
inline Port<int(int slot, int stage)> GetExample{"EquipData.GetExample"};
// The item that makes a pair with this one, for the role or for another sex and job; 0: none.
inline Port<int(const std::shared_ptr<ItemDataWrapper>& item)> GetSuitPartner{"EquipData.GetEquipSuitOther"};
inline Port<int(const std::shared_ptr<ItemDataWrapper>& item, int sex, int job)> GetSuitPartnerOf{
    "EquipData.GetSuitPartnerOf"};

// Changes of a worn item by forging; unset: none.
struct EquipForged {
  std::optional<int> fuse, kill_dragon, dragon_reborn, stars, devoured;
};
inline Port<void(int slot, const EquipForged& forged)> Change{"EquipData.Change"};
// The strengthening or the gems of a slot changed, from 1; 0: of all.
inline const Event<void(int slot)> EQUIP_INFO_CHANGE{"OtherEventType.EQUIP_INFO_CHANGE"};
inline const Event<> EQUIP_LIST{"EquipData.init_equip_list"};
// `last`: the previous item of the slot.
inline const Event<void(int reason, int slot, const std::shared_ptr<ItemDataWrapper>& last)> CHANGE_ONE_EQUIP{
    "EquipData.change_one_equip"};
}  // namespace EquipApi
