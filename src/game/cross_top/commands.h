#pragma once
#include "net/activity_commands.h"
#include "net/leads_away.h"

namespace CrossTopCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
using Ranked = ActivityCmd::RankedAs<UInt>;
inline constexpr FromServer<bool> kOpen{kSys, 119};
inline constexpr FromClient<> kEnter{kSys, 79};
inline constexpr FromServer<UInt> kTime{kSys, 122};                       // seconds until it ends
inline constexpr FromServer<UShort, UInt> kOwn{kSys, 120};                // the player's rank and points
inline constexpr FromServer<UChar, UInt, Lot<Ranked>> kRanks{kSys, 121};  // own rank and points, first ranks
inline constexpr FromClient<> kAskAll{kSys, 80};
inline constexpr FromServer<Lot<Ranked>> kAll{kSys, 123};
inline constexpr FromServer<Str> kWinner{kSys, 124};
inline const LeadsAway away{kEnter};
}  // namespace CrossTopCmd
