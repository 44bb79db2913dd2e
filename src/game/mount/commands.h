// Messages of mounts.
#pragma once
#include "net/command.h"

namespace MountCmd {
constexpr int kSys = ProtocolIDConst::General;
// bought mounts, a bit each; the last one ridden
inline constexpr FromServer<UInt, UChar> kAll{kSys, 63};
inline constexpr FromClient<UChar> kBuy{kSys, 63};
inline constexpr FromClient<UChar> kRide{kSys, 62};  // 0: dismounts
}  // namespace MountCmd
