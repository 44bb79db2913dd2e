// What other features ask of supreme refining.
#pragma once
#include "core/port.h"

namespace ShenLian {
inline Port<bool()> IsShenLianOpen{"ShenLianCC.IsShenLianOpen"};
}  // namespace ShenLian
