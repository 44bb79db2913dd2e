// What other features ask of the dungeon in the sky.
#pragma once
#include "core/port.h"

namespace SkyDungeon {
inline Port<void(int level)> GoHelp{"SkyDungeonCC.GoHelp"};  // asks the player first
}
