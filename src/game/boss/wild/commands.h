// Messages of the bosses of the wilds.
#pragma once
#include "net/command.h"

namespace WildBossCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Hanging {  // roles that hang up
  UShort scene, count;
  void Io(MsgIo& io) { io(scene, count); }
};
inline constexpr FromClient<UChar> kAskLand{kSys, 44};            // number of the land
inline constexpr FromServer<UChar, Lot<UShort>> kLand{kSys, 50};  // its number; living bosses in each scene
inline constexpr FromServer<Lot<Hanging>> kHanging{kSys, 154};
// For the role's scene: boss i is bit i - 1.
inline constexpr FromServer<UShort, UInt> kHere{ProtocolIDConst::General, 67};
}  // namespace WildBossCmd
