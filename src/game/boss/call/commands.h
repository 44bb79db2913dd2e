// The boss that an item has summoned.
#pragma once
#include "net/command.h"

namespace CallBossCmd {
constexpr int kShakes = 20;  // of the money tree, until it falls
inline constexpr FromServer<UShort> kCalled{ProtocolIDConst::Misc2, 112};  // monster id
}  // namespace CallBossCmd
