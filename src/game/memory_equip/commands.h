// Messages of memory pieces.
#pragma once
#include "net/common_reader.h"
#include "net/worn_piece.h"

namespace MemoryEquipCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kAll{kSys, 68};
inline constexpr FromClient<Series> kWear{kSys, 68};
inline constexpr FromClient<UChar> kTakeOff{kSys, 74};  // place
}  // namespace MemoryEquipCmd
