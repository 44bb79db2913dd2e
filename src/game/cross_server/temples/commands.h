#pragma once
#include "net/boss_layers.h"

namespace TempleCmd {
enum Temple { QL = 1, BH, ZQ, kTemples = ZQ };
enum Cond { Demons = 1, Tiger, Circle, Bird };  // what a layer asks for: {kind, value}
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<UChar> kAskBosses{kSys, 57};  // temple
inline constexpr FromServer<Bosses<"z#*pt">> kBosses{kSys, 89};
inline constexpr FromServer<Bosses<"zLpt">> kBoss{kSys, 90};
}  // namespace TempleCmd
