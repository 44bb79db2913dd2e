// What other features ask of supreme equipment.
#pragma once
#include "core/port.h"

struct ItemCfg;

namespace SupremeApi {
inline Port<int(const std::shared_ptr<const ItemCfg>& cfg)> GetIconAnim{
    "SupremeCC.GetIconAnim"};  // its number; 0: none
}  // namespace SupremeApi
