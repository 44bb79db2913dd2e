// What other features ask of the battle pet's incarnations.
#pragma once
#include "core/port.h"

namespace Beast {
inline Port<Value()> GetBaseProp{"BeastCC.GetBaseProp"};  // that they give it
}  // namespace Beast
