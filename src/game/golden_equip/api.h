#pragma once
#include "core/port.h"

namespace GoldenEquip {
inline Port<int(int item_type, int stage)> GetModelId{"GoldenEquipCC.GetModelId"};  // its animation; 0: none
inline Port<int()> GetMinStype{"GoldenEquipCC.GetMinStype"};  // the lowest of all ten slots; 0: one is empty
inline Port<int(int slot, bool of_other)> GetStrength{
    "GoldenEquipStrengthCC.GetLevel"};  // level of a slot; 0: none
// Asks the server for another player's soul stones, for the tips of that player's equipment.
inline Port<void(int64_t role_id, int server_id)> BrowsePlayerSoul{"GoldenEquipCC.BrowsePlayerSoul"};
}  // namespace GoldenEquip
