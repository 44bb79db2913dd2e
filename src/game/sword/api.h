// What other features ask of flying swords.
#pragma once
#include "core/port.h"

namespace Sword {
inline Port<bool(int slot)> GetIsActive{"SwordCC.GetIsActive"};
inline Port<int()> GetTotalLv{"SwordCC.GetTotalLv"};  // of all of them
inline Port<std::string(int slot, int suit, int level)> GetShowName{"SwordCC.GetShowName"};
}  // namespace Sword
