// What other features ask of supreme equipment.
#pragma once
#include "core/port.h"

struct ItemCfg;
struct ItemDataWrapper;

namespace SupremeApi {
inline Port<int(const std::shared_ptr<const ItemCfg>& cfg)> GetIconAnim{
    "SupremeCC.GetIconAnim"};  // its number; 0: none
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetSlotData{
    "SupremeCC.GetSlotData"};  // of slots 1 to 10; none: it is empty
inline Port<int()> GetVeinLevel{"SupremeVeinCC.GetLevel"};
inline const Event<> EventEquip{"SupremeCC.EventEquip"};  // something else is worn
}  // namespace SupremeApi
