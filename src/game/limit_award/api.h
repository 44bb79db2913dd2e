#pragma once
#include "core/port.h"

namespace LimitAward {
inline Port<bool()> HasJoined{"LimitAwardCC.HasJoined"};
inline Port<bool()> IsOpen{"LimitAwardCC.IsOpen"};
// A hint at a limited gift that helps where the role is stuck, with a link to it; "": none.
enum Place { TrainingRoom = 1, Office = 3 };
inline Port<std::string(int place)> GetTip{"LimitAwardTipView.GetTip"};
}  // namespace LimitAward
