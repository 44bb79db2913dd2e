// Messages of the sponsors' offer.
#pragma once
#include "net/command.h"

namespace SponsorActCmd {
inline constexpr FromServer<UChar> kState{ProtocolIDConst::Activity3, 38};  // 1: paid for, 2: claimed
inline constexpr FromClient<> kClaim{ProtocolIDConst::Activity3, 30};
}  // namespace SponsorActCmd
