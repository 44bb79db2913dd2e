// The boss that an item has summoned.
#pragma once
#include "net/command.h"

namespace CallBossCmd {
inline constexpr FromServer<UShort> kCalled{ProtocolIDConst::Misc2, 112};  // monster id
}  // namespace CallBossCmd
