#pragma once
#include "core/port.h"

namespace Sword {
inline Port<bool(int slot)> GetIsActive{"SwordCC.GetIsActive"};
inline Port<int()> GetTotalLv{"SwordCC.GetTotalLv"};  // sum of all swords
inline Port<std::string(int slot, int suit, int level)> GetShowName{"SwordCC.GetShowName"};
}  // namespace Sword
