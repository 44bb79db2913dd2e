// What client and server tell each other of the investment in divine equipment.
#pragma once
#include "net/command.h"

namespace SZInvestCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromServer<UChar, bool> kDay{kSys, 228};  // 0: nothing was invested; whether today's award was claimed
inline constexpr FromClient<> kClaim{kSys, 182};
}  // namespace SZInvestCmd
