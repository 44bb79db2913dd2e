// Messages of mount equipment.
#pragma once
#include "net/messages/general_cmd.h"
#include "net/worn_piece.h"

namespace MountEquipCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kAll{kSys, GeneralCmd.Saddles};
inline constexpr FromClient<UChar> kMake{kSys, GeneralCmd.Saddles};       // slot
inline constexpr FromClient<UChar> kSplit{kSys, GeneralCmd.SaddleSplit};  // slot
}  // namespace MountEquipCmd
