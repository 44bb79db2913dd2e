// What the server tells of the demon realm.
#pragma once
#include "net/command.h"

namespace DemonRealmCmd {
// layer, who is there
inline constexpr FromServer<UChar, Lot<bool>> kBosses{ProtocolIDConst::Activity, 61};
}  // namespace DemonRealmCmd
