// What the server tells of whom an item has called.
#pragma once
#include "net/command.h"

namespace CallBossCmd {
inline constexpr FromServer<UShort> kCalled{ProtocolIDConst::Misc2, 112};  // the monster
}  // namespace CallBossCmd
