// What the server tells of worship.
#pragma once
#include "net/command.h"

namespace WorshipCmd {
constexpr int kSys = ProtocolIDConst::Activity;
// In so many seconds, 0: never; points, experience.
inline constexpr FromServer<UChar, Maybe<UShort>, Maybe<Int>> kNextPay{kSys, 28};
inline constexpr FromServer<> kElsewhere{kSys, 60};  // in the city that all servers share
}  // namespace WorshipCmd
