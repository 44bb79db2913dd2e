// Messages of nobility.
#pragma once
#include "net/command.h"

namespace NobilityCmd {
constexpr int kSys = ProtocolIDConst::VIP;
enum Kind { Claim = 1, Buy };
inline constexpr FromClient<Char, Char> kGetOrBuy{kSys, 5};         // kind, tier
inline constexpr FromServer<UChar, Maybe<UChar>> kResult{kSys, 5};  // kind, tier
// of each tier that the role has: whether its award was claimed
inline constexpr FromServer<Lot<UChar>> kInfo{kSys, 6};
// Seconds left of the trial that `privilege` gives; 0: it is over.
inline constexpr FromServer<UInt> kTrial{kSys, 11};
}  // namespace NobilityCmd
