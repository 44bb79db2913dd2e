#pragma once
#include "core/port.h"

namespace SkyDungeon {
inline Port<void(int64_t role_id)> GoHelp{
    "SkyDungeonCC.GoHelp"};                                       // asks the player whether to help this role
inline Port<int()> currLv{"SkyDungeonCC.currLv"};                 // the highest layer that was cleared
inline Port<bool()> HasNext{"SkyDungeonCC.HasNext"};              // there is a higher one
inline Port<void()> SendChallenge{"SkyDungeonCC.SendChallenge"};  // on to the next one
inline const Event<> EventHelp{"SkyDungeonCC.EventHelp"};         // the role now fights for another player
}  // namespace SkyDungeon
