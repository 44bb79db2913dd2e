#pragma once
#include "net/command.h"

namespace DemonRealmCmd {
// layer, which of its bosses are alive
inline constexpr FromServer<UChar, Lot<bool>> kBosses{ProtocolIDConst::Activity, 61};
}  // namespace DemonRealmCmd
