#pragma once
#include "core/port.h"

namespace Beast {
inline Port<Value()> GetBaseProp{"BeastCC.GetBaseProp"};  // attributes for the battle pet
}  // namespace Beast
