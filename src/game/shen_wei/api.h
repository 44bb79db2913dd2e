// What other features ask of prestige.
#pragma once
#include "core/port.h"

namespace ShenWei {
inline Port<std::string(int level)> GetNameByLevel{"ShenWeiCC.GetNameByLevel"};  // of its stage
}  // namespace ShenWei
