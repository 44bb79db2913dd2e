// What other features ask of flying swords.
#pragma once
#include "core/port.h"

namespace Sword {
inline Port<bool(int slot)> GetIsActive{"SwordCC.GetIsActive"};
}  // namespace Sword
