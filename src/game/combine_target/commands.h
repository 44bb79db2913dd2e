// Messages of the goals after a merge.
#pragma once
#include "net/command.h"

namespace CombineTargetCmd {
constexpr int kSys = ProtocolIDConst::Misc;
inline constexpr FromClient<UChar> kAsk{kSys, 239};  // day
// progress; claimed goals, goal i is bit i; day
inline constexpr FromServer<UInt, UInt, UChar> kDay{kSys, 238};
inline constexpr FromClient<UChar, UChar> kClaim{kSys, 238};  // goal, day
inline constexpr FromServer<Unread> kRanking{kSys, 239};      // not shown anywhere
}  // namespace CombineTargetCmd
