#pragma once
#include "core/port.h"

namespace TianMo {
inline Port<int(int stage, int suit)> GetItemModel{"TianMoCC.GetItemModel"};  // animation of a piece
inline Port<int()> GetLayer{"TianMoCC.GetLayer"};
}  // namespace TianMo
