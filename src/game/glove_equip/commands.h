#pragma once
#include "net/worn_piece.h"

namespace GloveEquipCmd {
constexpr int kPlaces = 6, kOfSuit = 3;  // places; those of each suit
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kAll{kSys, 71};
inline constexpr FromClient<UChar> kRaise{kSys, 71};  // place
}  // namespace GloveEquipCmd
