// Messages of the hall above the tower of reincarnation.
#pragma once
#include "net/boss_layers.h"

namespace TowerCmd {
enum Limit { Samsara = 1, Golden };  // what a layer asks for: {kind, value}
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromServer<Bosses<"*ms">> kBosses{kSys, 53};
inline constexpr FromServer<Bosses<"ms">> kBoss{kSys, 54};
}  // namespace TowerCmd
