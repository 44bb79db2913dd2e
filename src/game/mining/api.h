#pragma once
#include "core/port.h"

namespace Mining {
inline Port<bool()> inMiningFB{"MiningCC.inMiningFB"};
inline Port<void(bool in)> SetInMiningFB{"MiningCC.SetInMiningFB"};
inline const Event<> EventGotoMining{"MiningCC.EventGotoMining"};    // mine the next vein once one is in view
inline const Event<> EventClickFBMine{"MiningCC.EventClickFBMine"};  // mine now, or offer a better pick
inline const Event<> EventCollectEnd{"MiningCC.EventCollectEnd"};
}  // namespace Mining
