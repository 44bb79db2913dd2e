// What other features ask of spirit bodies.
#pragma once
#include "core/port.h"

namespace LingTi {
inline Port<Value()> GetAllPosAttr{"LingTiCC.GetAllPosAttr"};  // that they give, together
}
