#pragma once
#include "net/command.h"

namespace KingHallCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<> kAsk{kSys, 5};
enum State { Waits, Up, Capture };  // of the boss; greater values: like Capture
// State, its seconds left, factor of the awards, guild that holds the flag
inline constexpr FromServer<Char, Int, Char, Str> kState{kSys, 6};
inline constexpr FromServer<Int> kLeft{kSys, 8};  // seconds left in this state; the answer to kAsk
// factor, experience and items so far, whether the next interval starts
inline constexpr FromServer<Char, UInt, UInt, bool> kPaid{kSys, 7};
}  // namespace KingHallCmd
