// What other features ask of the VIP levels.
#pragma once
#include "core/port.h"

namespace VipApi {
inline Port<int()> GetAddBagGrid{"VipCC.GetAddBagGrid"};  // cells of the bag beside the usual ones
}  // namespace VipApi
