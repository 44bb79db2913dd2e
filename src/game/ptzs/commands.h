// Messages of the service window.
#pragma once
#include "net/command.h"

namespace PTZSCmd {
constexpr int kSys = ProtocolIDConst::Activity2;
inline constexpr FromServer<bool> kSuggested{kSys, 145};  // the award was claimed
inline constexpr FromClient<> kClaim{kSys, 100};
inline constexpr FromClient<Str> kCode{kSys, 101};
}  // namespace PTZSCmd
