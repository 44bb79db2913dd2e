// What client and server tell each other of whom the role fights.
#pragma once
#include "net/command.h"

namespace PKCmd {
constexpr int kSys = ProtocolIDConst::PK;
inline constexpr FromClient<UChar> kSetMode{kSys, 3};
inline constexpr FromServer<UChar> kMode{kSys, 3};  // the role's attribute says it too
}  // namespace PKCmd
