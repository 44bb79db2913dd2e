/*
 * Declares the messages that client and realm share for these bosses: asking for the list, its
 * reply, updates, and entering a layer's boss.
 */
#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace GhostBattleCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr FromClient<UChar, UChar> kEnter{kSys, 47};  // layer, boss
inline constexpr FromClient<> kAskBosses{kSys, 45};
inline constexpr FromServer<Bosses<"#*pt">> kBosses{kSys, 45};
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, 46};
inline const LeadsAway away{kEnter};
}  // namespace GhostBattleCmd
