/*
 * Lets other features put a yes-or-no question to GodEquipComingCC without including it.
 */
#pragma once
#include "core/port.h"

namespace GodEquipComing {
inline Port<bool()> IsRichManOpen{"GodEquipComingCC.IsRichManOpen"};
}  // namespace GodEquipComing
