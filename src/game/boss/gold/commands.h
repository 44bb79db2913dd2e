// Messages of the gold temple.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace GoldTempleCmd {
constexpr int kSys = ProtocolIDConst::Misc;
inline constexpr FromClient<UChar> kEnter{kSys, 244};  // layer
inline constexpr FromServer<Bosses<"#*pt">> kBosses{kSys, 246};
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, 247};
inline const LeadsAway away{kEnter};
}  // namespace GoldTempleCmd
