/*
 * Declares the messages for the reincarnation bosses; their ids share one system number with the
 * saint area's.
 */
#pragma once
#include "net/boss_layers.h"

namespace SamsaraBossCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<> kAskBosses{kSys, 16};
inline constexpr FromServer<Bosses<"#*pt">> kBosses{kSys, 29};
inline constexpr FromServer<Bosses<"Lpt">> kBoss{kSys, 30};
}  // namespace SamsaraBossCmd
