// What other features ask of the dungeon in the sky.
#pragma once
#include "core/port.h"

namespace SkyDungeon {
inline Port<void(int level)> GoHelp{"SkyDungeonCC.GoHelp"};       // asks the player first
inline Port<int()> currLv{"SkyDungeonCC.currLv"};                 // the highest layer that was cleared
inline Port<void()> SendChallenge{"SkyDungeonCC.SendChallenge"};  // on to the next one
}  // namespace SkyDungeon
