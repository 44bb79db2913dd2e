// What client and server tell each other of things on the ground, beside SCCreateDrop (net/messages/system_15.h).
#pragma once
#include "net/command.h"

namespace DropCmd {
constexpr int kSys = ProtocolIDConst::Drop;
inline constexpr FromClient<LL, bool> kPickUp{kSys, 9};  // it; whether it flies into the bag, with others
inline constexpr FromServer<LL> kFree{kSys, 12};         // for everybody from now on
inline constexpr FromServer<UInt> kFly{kSys, 14};        // above 0: they may fly into the bag
}  // namespace DropCmd
