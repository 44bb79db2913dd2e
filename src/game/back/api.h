// What other features ask of the events for players who return.
#pragma once
#include "core/port.h"

namespace BackAnswerCall {
inline Port<bool()> IsOldPlayer{"BackAnswerCallCC.IsOldPlayer"};
}  // namespace BackAnswerCall

namespace BackPop {
// For the list of servers: who comes back after a long time is asked whether to begin on the youngest one.
inline Port<void()> Greet{"BackCtrl.Greet"};
}  // namespace BackPop
