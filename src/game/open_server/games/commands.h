// Messages of the games of a new server.
#pragma once
#include "net/command.h"

namespace GamesCmd {
constexpr int kSys = ProtocolIDConst::Misc2;

// number of claimed awards, dead bosses by their row
inline constexpr FromServer<UChar, Lot<UChar>> kBounties{kSys, 49};
inline constexpr FromServer<UChar> kDead{kSys, 46};
inline constexpr FromClient<> kClaimBounty{kSys, 43};
inline constexpr FromServer<UChar> kBountyClaimed{kSys, 48};  // number of claimed awards

inline constexpr FromClient<> kRoll{kSys, 78};
inline constexpr FromServer<UInt, UShort> kRolled{kSys, 83};  // diamonds, rolls left
inline constexpr FromClient<> kTakeRoll{kSys, 79};
inline constexpr FromServer<UShort> kRolls{kSys, 84};

inline constexpr FromServer<Lot<UChar>> kBoxes{kSys, 87};  // award of each box; 0: closed
inline constexpr FromClient<UChar> kOpenBox{kSys, 81};
inline constexpr FromServer<UChar, UChar> kBoxOpened{kSys, 86};  // box, award

// tries left, award of each egg
inline constexpr FromServer<UInt, Lot<UChar>> kEggs{ProtocolIDConst::Misc, 229};
inline constexpr FromClient<UChar> kSmashEgg{ProtocolIDConst::Misc, 229};

inline constexpr FromServer<UShort> kLayers{kSys, 223};  // opened layers of the formation
inline constexpr FromClient<> kOpenLayer{kSys, 179};
inline constexpr FromServer<UChar> kBossFree{kSys, 222};  // row of the boss
}  // namespace GamesCmd
