// Messages of methods, those of wings and those of mounts.
#pragma once
#include "net/common_reader.h"
#include "net/messages/general_cmd.h"
#include "net/worn_piece.h"

namespace MethodCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr WornNews kWings{kSys, GeneralCmd.WingMethods};
inline constexpr WornNews kMounts{kSys, GeneralCmd.MountMethods};
inline constexpr FromClient<Series> kWearAtWings{kSys, GeneralCmd.WingMethods};
inline constexpr FromClient<Series> kWearAtMounts{kSys, GeneralCmd.MountMethods};
inline constexpr FromClient<UChar, UChar> kRaise{kSys, GeneralCmd.MethodRaise};  // Method::Line, place
}  // namespace MethodCmd
