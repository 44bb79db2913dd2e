#pragma once
#include "core/port.h"

namespace BossWild {
// The scene with this number among all of the wilds: {tabName, showLv, needCircle}; nil: there are fewer.
inline Port<Value(int number)> GetPlace{"BossWildCC.GetPlace"};
}  // namespace BossWild
