#pragma once
#include "core/port.h"

namespace YuHua {
inline Port<int()> GetTotalStar{"YuHuaCC.GetTotalStar"};  // of all kinds of equipment
}
