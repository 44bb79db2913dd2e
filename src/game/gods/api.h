#pragma once
#include "core/port.h"

namespace FengShen {
// The name of the picture with a rank's title, for ResPath::GetScene.
inline Port<std::string(int level, int prof)> GetTitleRes{"FengShenCC.GetTitleRes"};
inline Port<int()> GetAttrLevel{"FengShenCC.GetAttrLevel"};  // of the role; 0: none yet
}  // namespace FengShen
