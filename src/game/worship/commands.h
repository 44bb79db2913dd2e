// Messages of worship.
#pragma once
#include "net/command.h"

namespace WorshipCmd {
constexpr int kSys = ProtocolIDConst::Activity;
// Seconds to the next payment, 0: none; its points and experience.
inline constexpr FromServer<UChar, Maybe<UShort>, Maybe<Int>> kNextPay{kSys, 28};
inline constexpr FromServer<> kElsewhere{kSys, 60};  // worship is held in the city that all servers share
}  // namespace WorshipCmd
