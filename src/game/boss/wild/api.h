// What other features ask of the bosses of the wilds.
#pragma once
#include "core/port.h"

namespace BossWild {
// The place where those of that scene are: {number, tabName, showLv, needCircle}; nothing: it isn't in the wilds.
inline Port<Value(int scene_id)> GetPlace{"BossWildCC.GetPlace"};
}  // namespace BossWild
