// Messages of the equipment of gods.
#pragma once
#include "net/refined_piece.h"

namespace AncientCmd {
constexpr int kSys = ProtocolIDConst::Ancient;
inline constexpr FromServer<Lot<RefinedPiece, Char>> kAll{kSys, 5};
inline constexpr FromServer<RefinedPiece> kOne{kSys, 4};
inline constexpr FromClient<UChar, Series> kWear{kSys, 5};  // slot, item
inline constexpr FromClient<UChar> kTakeOff{kSys, 6};
inline constexpr FromClient<UChar, UChar, UChar> kMix{kSys, 7};  // AncientParts::Mix, part from 0, recipe
// AncientParts::Mix, success, item.
inline constexpr FromServer<UChar, bool, UShort> kMixed{kSys, 6};
inline constexpr FromClient<UShort> kExchange{kSys, 8};  // item to get
}  // namespace AncientCmd
