#pragma once
#include "net/messages/general_cmd.h"
#include "net/worn_piece.h"

namespace GloveEquipCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kAll{kSys, GeneralCmd.Gloves};
inline constexpr FromClient<UChar> kRaise{kSys, GeneralCmd.Gloves};  // place
}  // namespace GloveEquipCmd
