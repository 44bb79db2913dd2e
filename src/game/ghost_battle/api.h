// What other features ask of the battles of ghosts.
#pragma once
#include "core/port.h"

namespace GhostBattle {
inline Port<void()> UpdateTianMoLevel{
    "GhostBattleCC.UpdateTianMoLevel"};  // the layer of heavenly demons has come
}
