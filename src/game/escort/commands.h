#pragma once
#include "net/command.h"

namespace EscortCmd {
constexpr int kSys = ProtocolIDConst::Activity;
struct Info {  // the details in ActivityCmd::kInfo
  UInt left;   // seconds
  UChar tier;  // a row of tBiaoche
  LL cart;
  void Io(MsgIo& io) { io(left, tier, cart); }
};
inline constexpr FromServer<UChar> kLeft{kSys, 1};  // escorts left today
// Escorts left today; whether awards are doubled now.
inline constexpr FromServer<UChar, bool> kToday{kSys, 2};
inline constexpr FromClient<UChar> kHire{kSys, 4};  // tier
inline constexpr FromClient<> kAskCart{kSys, 22};
inline constexpr FromServer<Int, Str, UShort, UShort> kCart{kSys, 27};  // scene, its name, x, y
inline constexpr FromServer<Unread> kState{kSys, 29};                   // not needed
}  // namespace EscortCmd
