#pragma once
#include "net/activity_commands.h"
#include "net/leads_away.h"

namespace IcePalaceCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
using Ranked = ActivityCmd::RankedAs<UInt>;
inline constexpr FromClient<> kEnter{kSys, 59};
inline constexpr FromServer<UShort> kLeft{kSys, 93};  // seconds
// the player's rank and points, number of ranks with awards, the first ranks
inline constexpr FromServer<UShort, UInt, UChar, Lot<Ranked>> kRanks{kSys, 94};
inline constexpr FromServer<Str> kOwner{kSys, 95};  // guild that owns the boss
inline constexpr FromServer<> kFallen{kSys, 92};
inline constexpr FromClient<> kThrow{kSys, 60};
inline constexpr FromServer<UChar, UChar> kThrown{kSys, 91};  // the player's roll, the lucky number
inline const LeadsAway away{kEnter};
}  // namespace IcePalaceCmd
