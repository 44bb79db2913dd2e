// Messages of the sword tomb.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace SwordTombCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 64};  // layer, boss
inline constexpr FromClient<> kAskBosses{kSys, 63};
inline constexpr FromServer<Bosses<"#*t">> kBosses{kSys, 98};
inline constexpr FromServer<Bosses<"Lp?t">> kBoss{kSys, 99};
inline const LeadsAway away{kEnter};
}  // namespace SwordTombCmd
