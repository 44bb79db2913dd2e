// Messages of rebirth.
#pragma once
#include "net/command.h"

namespace CircleCmd {
constexpr int kSys = ProtocolIDConst::Misc;
inline constexpr FromClient<> kRise{kSys, 82};
inline constexpr FromClient<> kGetLeft{kSys, 174};
inline constexpr FromServer<UChar, UChar> kLeft{kSys, 166};  // exchanges left today, of both kinds
inline constexpr FromClient<UChar> kExchange{kSys, 83};      // kind
}  // namespace CircleCmd
