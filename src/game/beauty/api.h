// What other features ask of beauties.
#pragma once
#include "core/port.h"

namespace Beauty {
inline Port<Value()> GetBaseProp{"BeautyCC.GetBaseProp"};  // that they give the battle pet
inline Port<void(int id)> SetUse{"BeautyCC.SetUse"};       // the one that walks along; 0: none
}  // namespace Beauty
