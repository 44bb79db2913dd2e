// What client and server tell each other of the investment in divine equipment.
#pragma once
#include "net/command.h"

namespace SZInvestCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
// 0: nothing was invested; whether today's award was claimed, 0: not yet
inline constexpr FromServer<UChar, UChar> kDay{kSys, 228};
inline constexpr FromClient<> kClaim{kSys, 182};
}  // namespace SZInvestCmd
