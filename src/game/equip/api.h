// What other features ask of worn equipment.
#pragma once
#include "core/port.h"

class Series;
struct ItemCfg;
struct ItemDataWrapper;

namespace EquipApi {
// Whether the role fulfils the conditions of an item, such as its level and profession.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item)> CanEquip{"EquipData.CanEquip"};
// Whether it may not be used now; `relaxed` forgives levels.
inline Port<bool(const std::shared_ptr<const ItemCfg>& cfg, bool relaxed)> CheckHasLimit{
    "EquipData.CheckHasLimit"};
// Than what is worn; `early`: also while the role's level is too low for it.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item, bool early)> GetIsBetterEquip{
    "EquipData.GetIsBetterEquip"};
inline Port<std::shared_ptr<ItemDataWrapper>(const Series& series)> GetEquipBySeries{
    "EquipData.GetEquipBySeries"};
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetEquipDataBySolt{"EquipData.GetEquipDataBySolt"};

inline Port<int(int item_type, int hand)> GetEquipSlotByType{
    "EquipData.GetEquipSlotByType"};  // -1: none takes it
// What the role could wear there of that grade, as an example; 0: there is none.
inline Port<int(int slot, int stage)> GetExample{"EquipData.GetExample"};
// The item that makes a pair with it, for the role or for somebody else; 0: none does.
inline Port<int(const std::shared_ptr<ItemDataWrapper>& item)> GetSuitPartner{"EquipData.GetEquipSuitOther"};
inline Port<int(const std::shared_ptr<ItemDataWrapper>& item, int sex, int job)> GetSuitPartnerOf{
    "EquipData.GetSuitPartnerOf"};

// What a forging line did to the item worn in a slot.
struct EquipForged {
  std::optional<int> fuse, kill_dragon, dragon_reborn, stars, devoured;
};
inline Port<void(int slot, const EquipForged& forged)> Change{"EquipData.Change"};
// The strengthening or the gems of a slot changed, from 1; 0: of all.
inline const Event<void(int slot)> EQUIP_INFO_CHANGE{"OtherEventType.EQUIP_INFO_CHANGE"};
inline const Event<> EQUIP_LIST{"EquipData.init_equip_list"};
// With the item that was there.
inline const Event<void(int reason, int slot, const std::shared_ptr<ItemDataWrapper>& last)> CHANGE_ONE_EQUIP{
    "EquipData.change_one_equip"};
}  // namespace EquipApi
