// Messages of the bosses of merged servers.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace CombineBossCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromClient<UChar> kEnter{kSys, 124};  // layer
inline constexpr FromServer<Bosses<"#*t">> kBosses{kSys, 143};
inline constexpr FromServer<Bosses<"Lmt">> kBoss{kSys, 142};
inline const LeadsAway away{kEnter};
}  // namespace CombineBossCmd
