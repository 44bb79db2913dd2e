// What client and server tell each other of pieces that are fused with others like them, and of those that devour others for stars.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace FuseCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromClient<UChar, Lot<Series>> kFuse{kSys, 117};    // slot, with what
inline constexpr FromClient<UChar, Lot<Series>> kDevour{kSys, 135};  // slot, what
// slot, level, how much it has devoured
inline constexpr FromServer<UChar, UChar, UInt> kPiece{kSys, 135};
inline constexpr FromClient<UChar> kRaiseStar{kSys, 136};  // slot
// slot, stars, how much it has devoured
inline constexpr FromServer<UChar, UChar, UInt> kStar{kSys, 164};
inline constexpr FromServer<bool> kOpened{kSys, 136};
inline constexpr FromServer<> kStarsOpened{kSys, 165};
}  // namespace FuseCmd
