// Messages of the bosses for VIP levels.
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace VipBossCmd {
constexpr int kSys = ProtocolIDConst::VIP;
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 4};    // layer, boss
inline constexpr FromServer<Bosses<"L*t">> kBosses{kSys, 7};  // of a layer
inline constexpr FromServer<Bosses<"LP_t">> kBoss{kSys, 4};
inline constexpr BossCmd::Tries kTries{ProtocolIDConst::Misc3, 2};
inline const LeadsAway away{kEnter};
}  // namespace VipBossCmd
