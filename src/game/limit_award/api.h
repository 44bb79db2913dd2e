// What other features ask of the limited awards.
#pragma once
#include "core/port.h"

namespace LimitAward {
inline Port<bool()> HasJoined{"LimitAwardCC.HasJoined"};
inline Port<bool()> IsOpen{"LimitAwardCC.IsOpen"};
// Which gift that is on offer for some days would help with what the role can't do yet, with a link to it; "": none.
enum Place { TrainingRoom = 1, Office = 3 };
inline Port<std::string(int place)> GetTip{"LimitAwardTipView.GetTip"};
}  // namespace LimitAward
