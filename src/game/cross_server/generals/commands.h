#pragma once
#include "net/boss_layers.h"

namespace GeneralsCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<> kAskBosses{kSys, 4}, kAskToday{kSys, 10};
inline constexpr FromServer<Bosses<"#ms">> kBosses{kSys, 5};
inline constexpr FromServer<Bosses<"ms">> kBoss{kSys, 9};
inline constexpr FromServer<Lot<UChar>> kToday{kSys, 16};  // generals of today, rows of CrossShouJiangCfg
}  // namespace GeneralsCmd
