// Messages of mounts.
#pragma once
#include "net/command.h"
#include "net/messages/general_cmd.h"

namespace MountCmd {
constexpr int kSys = ProtocolIDConst::General;
// bought mounts, a bit each; the last one ridden
inline constexpr FromServer<UInt, UChar> kAll{kSys, GeneralCmd.MountOpen};
inline constexpr FromClient<UChar> kBuy{kSys, GeneralCmd.MountOpen};
inline constexpr FromClient<UChar> kRide{kSys, GeneralCmd.MountRide};  // 0: dismounts
}  // namespace MountCmd
