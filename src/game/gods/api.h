#pragma once
#include "core/port.h"

namespace FengShen {
// The picture of a rank's title, among those of the scene.
inline Port<std::string(int level, int prof)> GetTitleRes{"FengShenCC.GetTitleRes"};
inline Port<int()> GetAttrLevel{"FengShenCC.GetAttrLevel"};  // of the role; 0: none yet
}  // namespace FengShen
