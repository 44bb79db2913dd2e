// What other features ask of heavenly demons.
#pragma once
#include "core/port.h"

namespace TianMo {
inline Port<int(int stage, int suit)> GetItemModel{"TianMoCC.GetItemModel"};  // its animation; 0: none
inline Port<int()> GetLayer{"TianMoCC.GetLayer"};
}  // namespace TianMo
