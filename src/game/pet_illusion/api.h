#pragma once
#include "core/port.h"

namespace PetIllusion {
// Bonus on the levels of a heart demon: 0.1 is 10%.
inline Port<double(int slot)> GetXinMoAddRate{"PetIllusionCC.GetXinMoAddRate"};
}  // namespace PetIllusion
