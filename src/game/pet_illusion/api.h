// What other features ask of the looks of battle pets.
#pragma once
#include "core/port.h"

namespace PetIllusion {
// By how much the levels of a heart demon give more: 0.1 is a tenth.
inline Port<double(int slot)> GetXinMoAddRate{"PetIllusionCC.GetXinMoAddRate"};
}  // namespace PetIllusion
