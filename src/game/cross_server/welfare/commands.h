#pragma once
#include "net/command.h"

namespace CrossWelfareCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromServer<UShort> kLeft{kSys, 4};  // bosses alive in the dungeon
}  // namespace CrossWelfareCmd
