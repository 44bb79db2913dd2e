// What other features ask of the dungeon in the sky.
#pragma once
#include "core/port.h"

namespace SkyDungeon {
inline Port<void(int64_t role_id)> GoHelp{
    "SkyDungeonCC.GoHelp"};                                       // who is stuck there; asks the player first
inline Port<int()> currLv{"SkyDungeonCC.currLv"};                 // the highest layer that was cleared
inline Port<bool()> HasNext{"SkyDungeonCC.HasNext"};              // there is a higher one
inline Port<void()> SendChallenge{"SkyDungeonCC.SendChallenge"};  // on to the next one
inline const Event<> EventHelp{"SkyDungeonCC.EventHelp"};  // the role fights on a layer of somebody else now
}  // namespace SkyDungeon
