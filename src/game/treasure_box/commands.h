// Messages of treasure boxes.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace TreasureBoxCmd {
constexpr int kSys = ProtocolIDConst::Misc;
inline constexpr FromClient<Series> kOpen{kSys, 226};
// kind, the entry of each pool, item
inline constexpr FromServer<UChar, Lot<UChar>, UInt> kOpened{kSys, 226};
inline constexpr FromClient<> kDraw{kSys, 227};
inline constexpr FromServer<UChar> kDrawn{kSys, 227};  // pool
inline constexpr FromClient<> kTake{kSys, 225};
}  // namespace TreasureBoxCmd
