#pragma once
#include "core/port.h"

namespace AncientHoly {
inline Port<int()> GetSuitLv{"AncientHolyCC.GetSuitLv"};  // of the war god's suit, by its lowest piece
// The same for another line, by its window.
inline Port<int(const std::string& line)> GetLineSuitLv{"AncientHolyCC.GetLineSuitLv"};
}  // namespace AncientHoly
