// What the server tells of the demon realm.
#pragma once
#include "net/command.h"

namespace DemonRealmCmd {
inline constexpr FromServer<UChar, Lot<bool>> kBosses{ProtocolIDConst::Activity, 61};  // layer, who is there
}  // namespace DemonRealmCmd
