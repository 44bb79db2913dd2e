// Messages of the bosses of circles.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace CircleBossCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 60};  // layer, boss
inline constexpr FromServer<Bosses<"#L*t">> kBosses{kSys, 65};
inline constexpr FromServer<Bosses<"Lm_t">> kBoss{kSys, 66};
inline constexpr FromServer<> kFull{kSys, 127};  // the scene is full
inline const LeadsAway away{kEnter};
}  // namespace CircleBossCmd
