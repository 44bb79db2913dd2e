// What other features ask of the events of a merged server.
#pragma once
#include "core/port.h"

namespace CombineServer {
inline Port<bool()> IsRingDone{"CombineServerCC.IsRingDone"};
inline Port<bool()> IsGiftDone{"CombineServerCC.IsGiftDone"};
}  // namespace CombineServer
