// Messages of memory pieces.
#pragma once
#include "net/common_reader.h"
#include "net/messages/general_cmd.h"
#include "net/worn_piece.h"

namespace MemoryEquipCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kAll{kSys, GeneralCmd.MemoryPieces};
inline constexpr FromClient<Series> kWear{kSys, GeneralCmd.MemoryPieces};
inline constexpr FromClient<UChar> kTakeOff{kSys, GeneralCmd.MemoryOff};  // place
}  // namespace MemoryEquipCmd
