// Messages of the hall above the tower of reincarnation.
#pragma once
#include "net/boss_layers.h"

namespace TowerCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromServer<Bosses<"*ms">> kBosses{kSys, 53};
inline constexpr FromServer<Bosses<"ms">> kBoss{kSys, 54};
}  // namespace TowerCmd
