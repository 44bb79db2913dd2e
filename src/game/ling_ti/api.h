// Spirit bodies.
#pragma once
#include "core/port.h"

namespace LingTi {
inline Port<Value()> GetAllPosAttr{"LingTiCC.GetAllPosAttr"};  // sum of all places
}
