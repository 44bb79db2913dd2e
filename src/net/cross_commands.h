// The way to the cross server and back.
#pragma once
#include "net/leads_away.h"

namespace CrossCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
inline constexpr FromClient<> kGoToCity{kSys, 1}, kGoToHall{kSys, 58}, kGoHome{kSys, 2};
inline constexpr FromServer<bool> kThere{kSys, 3};         // the role is on the cross server
inline constexpr FromServer<bool, UChar> kOpen{kSys, 17};  // players can go there; the role's camp
inline const LeadsAway away{kGoToCity, kGoToHall};
}  // namespace CrossCmd
