/*
 * Lets other features ask whether the event's draws are all made.
 */
#pragma once
#include "core/port.h"

namespace QiuQian {
inline Port<bool()> IsDone{"QiuQianCC.IsDone"};
}  // namespace QiuQian
