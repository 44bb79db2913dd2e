// The dungeon that the role is in.
#pragma once
#include "net/command.h"

namespace FubenCmd {
// Dungeon, its kind, name, seconds.
inline constexpr FromServer<Int, UChar, Str, UInt> kEntered{ProtocolIDConst::Fuben, 69};
inline constexpr FromClient<UInt> kLeave{ProtocolIDConst::Multi, 10};  // dungeon
}  // namespace FubenCmd
