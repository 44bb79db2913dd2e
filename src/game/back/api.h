// What other features ask of the events for players who return.
#pragma once
#include "core/port.h"

namespace BackAnswerCall {
inline Port<bool()> IsOldPlayer{"BackAnswerCallCC.IsOldPlayer"};
}  // namespace BackAnswerCall
