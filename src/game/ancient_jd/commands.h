// Messages of the halls of swords.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace AncientJDCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
constexpr int kZones = 4;
inline constexpr FromClient<UChar, UChar, UChar> kEnter{kSys, 62};  // zone, layer, boss
inline constexpr FromClient<UChar> kAskBosses{kSys, 61};            // zone
inline constexpr FromServer<Bosses<"z#*it">> kBosses{kSys, 96};
inline constexpr FromServer<Bosses<"zLpt">> kBoss{kSys, 97};
inline const LeadsAway away{kEnter};
}  // namespace AncientJDCmd
