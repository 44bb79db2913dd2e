// Messages of the investment in divine equipment.
#pragma once
#include "net/command.h"

namespace SZInvestCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
// day of the plan, 0: not bought; 1: its award was claimed
inline constexpr FromServer<UChar, UChar> kDay{kSys, 228};
inline constexpr FromClient<> kClaim{kSys, 182};
}  // namespace SZInvestCmd
