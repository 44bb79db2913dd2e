// What client and server tell each other of the ice palace.
#pragma once
#include "net/activity_commands.h"
#include "net/leads_away.h"

namespace IcePalaceCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
using Ranked = ActivityCmd::RankedAs<UInt>;
inline constexpr FromClient<> kEnter{kSys, 59};
inline constexpr FromServer<UShort> kLeft{kSys, 93};  // seconds
// The player's place and points, how many places are paid, who comes first.
inline constexpr FromServer<UShort, UInt, UChar, Lot<Ranked>> kRanks{kSys, 94};
inline constexpr FromServer<Str> kOwner{kSys, 95};  // the guild whose the boss is
inline constexpr FromServer<> kFallen{kSys, 92};
inline constexpr FromClient<> kThrow{kSys, 60};
inline constexpr FromServer<UChar, UChar> kThrown{kSys, 91};  // the player's points, and what brings luck
inline const LeadsAway away{kEnter};
}  // namespace IcePalaceCmd
