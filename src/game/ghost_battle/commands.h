#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"
#include "net/messages/general_cmd.h"

namespace GhostBattleCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr FromClient<UChar, UChar> kEnter{kSys, GeneralCmd.GhostEnter};  // layer, boss
inline constexpr FromClient<> kAskBosses{kSys, GeneralCmd.GhostBosses};
inline constexpr FromServer<Bosses<"#*pt">> kBosses{kSys, GeneralCmd.GhostBosses};
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, GeneralCmd.GhostBoss};
inline const LeadsAway away{kEnter};
}  // namespace GhostBattleCmd
