// What other features ask of the mines.
#pragma once
#include "core/port.h"

namespace Mining {
inline Port<bool()> inMiningFB{"MiningCC.inMiningFB"};
inline Port<void(bool in)> SetInMiningFB{
    "MiningCC.SetInMiningFB"};                                     // the role is in the mine, or has left it
inline const Event<> EventGotoMining{"MiningCC.EventGotoMining"};  // the player wants it to look for ore
inline const Event<> EventClickFBMine{"MiningCC.EventClickFBMine"};  // and to begin at once
inline const Event<> EventCollectEnd{"MiningCC.EventCollectEnd"};
}  // namespace Mining
