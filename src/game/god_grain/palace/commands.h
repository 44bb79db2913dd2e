// Messages of the palace of god grains.
#pragma once
#include "net/leads_away.h"
#include "net/sent_award.h"

namespace GodGrainPalaceCmd {
constexpr int kCells = 10;  // of a wheel
constexpr int kSys = ProtocolIDConst::GodGrain;
using Award = AwardAs<Int, Int>;
inline constexpr FromServer<Short, Short> kProgress{kSys, 4};  // floor, stages of it that are done
inline constexpr FromClient<> kChallenge{kSys, 7};
inline constexpr FromServer<Lot<Award, Char>> kWon{kSys, 12};
inline constexpr FromServer<> kLost{kSys, 13};
// spins left, won cells (bits), number of the wheel
inline constexpr FromServer<UChar, UInt, UChar> kWheel{kSys, 5};
inline constexpr FromClient<> kSpin{kSys, 9};
inline constexpr FromServer<UChar> kLanded{kSys, 6};        // cell
inline constexpr FromClient<> kClaim{kSys, 10};             // the prize of the wheel
inline constexpr FromServer<UChar, bool> kDaily{kSys, 11};  // floor, whether its award was taken today
inline constexpr FromClient<> kTakeDaily{kSys, 6};
inline const LeadsAway away{kChallenge};
}  // namespace GodGrainPalaceCmd
