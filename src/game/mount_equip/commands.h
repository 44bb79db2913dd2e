// Messages of mount equipment.
#pragma once
#include "net/worn_piece.h"

namespace MountEquipCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kAll{kSys, 72};
inline constexpr FromClient<UChar> kMake{kSys, 72};   // slot
inline constexpr FromClient<UChar> kSplit{kSys, 75};  // slot
}  // namespace MountEquipCmd
