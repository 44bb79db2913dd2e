// Messages of the immortal territory.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace XianYuCmd {
constexpr int kSys = ProtocolIDConst::Activity3;
inline constexpr FromServer<UChar, UInt> kRound{kSys, 35};      // round, seconds left
inline constexpr FromClient<UChar> kEnter{kSys, 28};            // layer
inline constexpr FromClient<UChar> kAskBosses{kSys, 29};        // layer
inline constexpr FromServer<Bosses<"L*pt">> kBosses{kSys, 36};  // of a layer
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, 37};
inline const LeadsAway away{kEnter};
}  // namespace XianYuCmd
