// What client and server tell each other of the bosses of the wilds.
#pragma once
#include "net/command.h"
#include "net/messages/general_cmd.h"

namespace WildBossCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Hanging {  // roles
  UShort scene, count;
  void Io(MsgIo& io) { io(scene, count); }
};
inline constexpr FromClient<UChar> kAskLand{kSys, 44};
inline constexpr FromServer<UChar, Lot<UShort>> kLand{kSys, 50};  // bosses that are alive, by its scenes
inline constexpr FromServer<Lot<Hanging>> kHanging{kSys, 154};
// In the scene where the role is: boss i is bit i - 1.
inline constexpr FromServer<UShort, UInt> kHere{ProtocolIDConst::General, GeneralCmd.WildBosses};
}  // namespace WildBossCmd
