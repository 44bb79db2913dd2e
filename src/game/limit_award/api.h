// What other features ask of the limited awards.
#pragma once
#include "core/port.h"

namespace LimitAward {
inline Port<bool()> HasJoined{"LimitAwardCC.HasJoined"};
inline Port<bool()> IsOpen{"LimitAwardCC.IsOpen"};
}  // namespace LimitAward
