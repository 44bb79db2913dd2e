// What client and server tell each other of the bosses of welfare.
#pragma once
#include "net/command.h"

namespace CrossWelfareCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromServer<UShort> kLeft{kSys, 4};  // bosses in the dungeon
}  // namespace CrossWelfareCmd
