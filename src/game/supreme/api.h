#pragma once
#include "core/port.h"

struct ItemCfg;
struct ItemDataWrapper;

namespace SupremeApi {
inline Port<int(const std::shared_ptr<const ItemCfg>& cfg)> GetIconAnim{
    "SupremeCC.GetIconAnim"};  // number of the animation; 0: none
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetSlotData{
    "SupremeCC.GetSlotData"};  // slots 1 to 10; null: empty
inline Port<int()> GetVeinLevel{"SupremeVeinCC.GetLevel"};
inline const Event<> EventEquip{"SupremeCC.EventEquip"};  // other pieces are worn
}  // namespace SupremeApi
