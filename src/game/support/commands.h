// Messages of the support rankings.
#pragma once
#include "net/activity_commands.h"

namespace SupportCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
using Ranked = ActivityCmd::Ranked;
inline constexpr FromClient<Int> kGive{kSys, 1};   // diamonds
inline constexpr FromClient<UChar> kAsk{kSys, 2};  // type
// type, the role's own value, the best first
inline constexpr FromServer<Char, Int, Lot<Ranked>> kRanking{kSys, 2};
}  // namespace SupportCmd
