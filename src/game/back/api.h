#pragma once
#include "core/port.h"

namespace BackAnswerCall {
inline Port<bool()> IsOldPlayer{"BackAnswerCallCC.IsOldPlayer"};
}  // namespace BackAnswerCall

namespace BackPop {
// Called over the server list: offers the newest server to a player who returns after a long time.
inline Port<void()> Greet{"BackCtrl.Greet"};
}  // namespace BackPop
