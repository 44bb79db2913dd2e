#pragma once
#include "core/port.h"

namespace BossWild {
// The scene's row in the wilds: {number, tabName, showLv, needCircle}; nil: it isn't in the wilds.
inline Port<Value(int scene_id)> GetPlace{"BossWildCC.GetPlace"};
}  // namespace BossWild
