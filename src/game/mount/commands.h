// What client and server tell each other of mounts.
#pragma once
#include "net/command.h"
#include "net/messages/general_cmd.h"

namespace MountCmd {
constexpr int kSys = ProtocolIDConst::General;
// a bit for each bought one, the last ridden
inline constexpr FromServer<UInt, UChar> kAll{kSys, GeneralCmd.MountOpen};
inline constexpr FromClient<UChar> kBuy{kSys, GeneralCmd.MountOpen};
inline constexpr FromClient<UChar> kRide{kSys, GeneralCmd.MountRide};  // 0: gets off
}  // namespace MountCmd
