// Messages of the PK mode.
#pragma once
#include "net/command.h"

namespace PKCmd {
constexpr int kSys = ProtocolIDConst::PK;
inline constexpr FromClient<UChar> kSetMode{kSys, 3};
inline constexpr FromServer<UChar> kMode{kSys, 3};  // also in ACTOR_PK_MODE
}  // namespace PKCmd
