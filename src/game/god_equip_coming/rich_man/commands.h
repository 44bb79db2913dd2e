// Messages of the dice board.
#pragma once
#include "net/command.h"

namespace RichManCmd {
constexpr int kSys = ProtocolIDConst::Misc, kOther = ProtocolIDConst::Misc2;
inline constexpr FromServer<bool> kOpen{kSys, 201};
// board, seconds left, layer, cell, points
inline constexpr FromServer<UChar, UInt, UChar, UChar, UInt> kBoard{kSys, 23};
inline constexpr FromClient<> kThrow{kSys, 24};
inline constexpr FromServer<UChar, UInt> kThrown{kSys, 24};  // value, points
inline constexpr FromServer<UInt> kPoints{kSys, 25};
inline constexpr FromClient<> kAskCounts{kOther, 74};
inline constexpr FromServer<Lot<UShort>> kCounts{kOther, 77};    // of prizes, by cell
inline constexpr FromClient<UChar, UChar> kReached{kOther, 73};  // layer, cell; announced to other players
}  // namespace RichManCmd
