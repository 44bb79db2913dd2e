#pragma once
#include "net/boss_layers.h"
#include "net/leads_away.h"

namespace FourTempleCmd {
// Conditions that open the temples.
inline constexpr const char* kConds[] = {"", "CondId413", "CondId419", "CondId425", "CondId499"};
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<UChar> kEnter{kSys, 81};             // temple
inline constexpr FromClient<UChar> kAskBosses{kSys, 82};         // temple
inline constexpr FromServer<Bosses<"L*pt">> kBosses{kSys, 125};  // of a temple
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, 126};
inline const LeadsAway away{kEnter};
}  // namespace FourTempleCmd
