// Messages of the lord of the villa.
#pragma once
#include "net/boss_layers.h"

namespace WoLongCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromServer<Bosses<"*pt">> kBosses{kSys, 59};
inline constexpr FromServer<Bosses<"pt">> kBoss{kSys, 58};
}  // namespace WoLongCmd
