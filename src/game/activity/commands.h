// What the server tells of activities in general. What one of them says of itself stands in its own folder, what several share in
// net/activity_commands.h.
#pragma once
#include "net/activity_commands.h"

namespace ActivityCmd {
inline constexpr FromServer<LL, Lot<RankedAs<LL>>> kBossRanks{kSys, 51};  // the boss; who has hurt it most
inline constexpr FromServer<Str, UChar> kInvitation{kSys, 59};  // a code, how many more there are today
}  // namespace ActivityCmd
