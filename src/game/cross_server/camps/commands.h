/*
 * Defines once, for client and realm code alike, the query for a camp's bosses and its answers.
 */
#pragma once
#include "net/boss_layers.h"

namespace CampCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<UChar> kAskBosses{kSys, 11};  // camp
inline constexpr FromServer<Bosses<"z#*t">> kBosses{kSys, 18};
inline constexpr FromServer<Bosses<"sLmz">> kBoss{kSys, 19};
}  // namespace CampCmd
