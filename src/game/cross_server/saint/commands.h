/*
 * Declares the request for the saint area's bosses and the messages that carry their list and
 * single updates.
 */
#pragma once
#include "net/boss_layers.h"

namespace SaintCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<> kAskBosses{kSys, 3};
inline constexpr FromServer<Bosses<"#*mt">> kBosses{kSys, 1};
inline constexpr FromServer<Bosses<"sLm">> kBoss{kSys, 2};
}  // namespace SaintCmd
