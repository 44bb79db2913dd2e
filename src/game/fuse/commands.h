// Messages of fusing and enchanting.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace FuseCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromClient<UChar, Lot<Series>> kFuse{kSys, 117};    // slot, materials
inline constexpr FromClient<UChar, Lot<Series>> kDevour{kSys, 135};  // slot, devoured items
// slot, level, how much it has devoured
inline constexpr FromServer<UChar, UChar, UInt> kPiece{kSys, 135};
inline constexpr FromClient<UChar> kRaiseStar{kSys, 136};  // slot
// slot, stars, how much it has devoured
inline constexpr FromServer<UChar, UChar, UInt> kStar{kSys, 164};
inline constexpr FromServer<bool> kOpened{kSys, 136};
inline constexpr FromServer<> kStarsOpened{kSys, 165};
}  // namespace FuseCmd
