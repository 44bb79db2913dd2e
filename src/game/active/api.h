#pragma once
#include "core/port.h"

namespace Active {
inline Port<bool(int weapon)> GetActive{"GodWeaponCC.GetActive"};  // the role has that god weapon
}  // namespace Active
