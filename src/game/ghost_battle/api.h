#pragma once
#include "core/port.h"

namespace GhostBattle {
// The layer of the heavenly demons was received.
inline Port<void()> UpdateTianMoLevel{"GhostBattleCC.UpdateTianMoLevel"};
}  // namespace GhostBattle
