// Messages of the gifts for recharging on the first seven days.
#pragma once
#include "net/command.h"

namespace ChargeSevenCmd {
// day; REWARD_STATE of each of its gifts
inline constexpr FromServer<UChar, Lot<UChar>> kGifts{ProtocolIDConst::Misc2, 110};
inline constexpr FromClient<UChar> kClaim{ProtocolIDConst::Misc2, 100};  // gift
}  // namespace ChargeSevenCmd
