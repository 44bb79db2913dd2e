// What other features ask of dragon casting.
#pragma once
#include "core/port.h"

namespace ZhuLong {
// The reminder of a part; 0: of all parts.
inline Port<void(int part, double delay, bool extra)> DoCheckRemind{"ZhuLongCtrl.DoCheckRemind"};
}  // namespace ZhuLong
