// Messages of the supreme mainland.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace ZZLandCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<UChar> kEnter{kSys, 83};  // layer
inline constexpr FromClient<> kAskBosses{kSys, 84};
// Layers and bosses are both counted, and each boss carries its number and its seconds.
inline constexpr FromServer<Bosses<"#*pt">> kBosses{kSys, 127};
// No counts: one boss, with its layer's number.
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, 128};
inline const LeadsAway away{kEnter};
}  // namespace ZZLandCmd
