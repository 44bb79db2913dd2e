// What other features ask of the main role and of attributes.
#pragma once
#include "core/port.h"

namespace RoleApi {
inline Port<bool(int attr_type)> IsFloatAttr{"RoleData.IsFloatAttr"};
}  // namespace RoleApi
