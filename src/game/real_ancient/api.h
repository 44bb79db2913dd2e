#pragma once
#include "core/port.h"

namespace RealAncient {
inline Port<int(int slot)> GetVo{"RealAncientCC.GetVo"};  // level of the slot, six a stage; 0: empty
}
