// Messages of drops, in addition to SCCreateDrop (net/messages/system_15.h).
#pragma once
#include "net/command.h"

namespace DropCmd {
constexpr int kSys = ProtocolIDConst::Drop;
inline constexpr FromClient<LL, bool> kPickUp{kSys, 9};  // drop, whether it flies into the bag
inline constexpr FromServer<LL> kFree{kSys, 12};         // no longer reserved for its owner
inline constexpr FromServer<UInt> kFly{kSys, 14};        // above 0: drops may fly into the bag
}  // namespace DropCmd
