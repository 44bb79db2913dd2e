// What client and server tell each other of the king hall.
#pragma once
#include "net/command.h"

namespace KingHallCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<> kAsk{kSys, 5};
// Which, seconds left, rate of awards, who has the flag.
inline constexpr FromServer<Char, Int, Char, Str> kState{kSys, 6};
inline constexpr FromServer<Int> kLeft{kSys, 8};  // seconds of this state
// Rate, experience, items; a new pause begins.
inline constexpr FromServer<Char, UInt, UInt, bool> kPaid{kSys, 7};
}  // namespace KingHallCmd
