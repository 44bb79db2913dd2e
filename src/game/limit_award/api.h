// What other features ask of the limited awards.
#pragma once
#include "core/port.h"

namespace LimitAward {
inline Port<bool()> HasJoined{"LimitAwardCC.HasJoined"};
inline Port<bool()> IsOpen{"LimitAwardCC.IsOpen"};
// Tells beside something that the role can't do yet which of these awards would help; `shows` false: no longer.
enum Place { TrainingRoom = 1, Office = 3 };
inline Port<void(int place, bool shows)> ShowTip{"LimitAwardTipView.ShowTip"};
}  // namespace LimitAward
