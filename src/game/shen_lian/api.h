/*
 * Lets other features ask whether refining of supreme equipment is open.
 */
#pragma once
#include "core/port.h"

namespace ShenLian {
inline Port<bool()> IsShenLianOpen{"ShenLianCC.IsShenLianOpen"};
}  // namespace ShenLian
