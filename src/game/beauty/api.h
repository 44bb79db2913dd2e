#pragma once
#include "core/port.h"

namespace Beauty {
inline Port<Value()> GetBaseProp{"BeautyCC.GetBaseProp"};  // attributes for the battle pet
inline Port<void(int id)> SetUse{"BeautyCC.SetUse"};  // the beauty that accompanies the battle pet; 0: none
}  // namespace Beauty
