// Messages about activities in general. Those of a single activity are in its own folder, shared ones in net/activity_commands.h.
#pragma once
#include "net/activity_commands.h"

namespace ActivityCmd {
inline constexpr FromServer<LL, Lot<RankedAs<LL>>> kBossRanks{kSys, 51};  // boss, ranking by damage
inline constexpr FromServer<Str, UChar> kInvitation{kSys, 59};            // code, codes left today
}  // namespace ActivityCmd
