// What other features ask of holy equipment.
#pragma once
#include "core/port.h"

namespace AncientHoly {
inline Port<int()> GetSuitLv{"AncientHolyCC.GetSuitLv"};  // of the war god's suit: that of its lowest piece
inline Port<int(const std::string& line)> GetLineSuitLv{
    "AncientHolyCC.GetLineSuitLv"};  // of another one, by its window
}  // namespace AncientHoly
