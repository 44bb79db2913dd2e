#pragma once
#include "core/port.h"

namespace GhostBattle {
inline Port<void()> UpdateTianMoLevel{
    "GhostBattleCC.UpdateTianMoLevel"};  // the layer of the heavenly demons was received
}
