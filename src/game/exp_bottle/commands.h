#pragma once
#include "net/command.h"

namespace ExpBottleCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromClient<> kAsk{kSys, 109};
// bottles that are left, kills, row of rates
inline constexpr FromServer<UChar, Int, Char> kInfo{kSys, 121};
inline constexpr FromClient<UShort> kDrink{kSys, 108};  // 1: pays for more luck
inline constexpr FromServer<Char> kDrunk{kSys, 122};    // factor of the experience; 0: as usual
inline constexpr FromServer<Char> kClosed{kSys, 123};   // 1: the role is too strong for it
}  // namespace ExpBottleCmd
