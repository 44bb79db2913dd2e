// Messages of the pills for wings.
#pragma once
#include "net/command.h"

namespace WingPromoteCmd {
constexpr int kSys = ProtocolIDConst::Wing;
inline constexpr FromServer<Short, Short> kUsed{kSys, 14};  // uses of both kinds
inline constexpr FromClient<UChar> kUse{kSys, 12};          // kind
}  // namespace WingPromoteCmd
