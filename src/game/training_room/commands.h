// What client and server tell each other of the training tower.
#pragma once
#include "net/leads_away.h"

namespace TrainingCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Earned {
  UChar type;
  UInt id;
  LL count;
  UInt by_privilege;  // a part of it
  void Io(MsgIo& io) { io(type, id, count, by_privilege); }
};
struct Ranked {
  Str name;
  UShort layer;
  void Io(MsgIo& io) { io(name, layer); }
};
// The highest that was cleared, and the last whose own award was claimed.
inline constexpr FromServer<UShort, UShort> kLayers{kSys, 60};
inline constexpr FromClient<> kFight{kSys, 51};
// the role has won; layers that are cleared now
inline constexpr FromServer<bool, UShort> kResult{kSys, 61};
inline constexpr FromClient<> kAskEarned{kSys, 55};
inline constexpr FromServer<Lot<Earned>> kEarned{kSys, 57};
inline constexpr FromClient<> kTakeEarned{kSys, 52};
inline constexpr FromClient<UShort> kClaim{kSys, 53};    // layer
inline constexpr FromServer<UShort> kClaimed{kSys, 58};  // layer
inline constexpr FromClient<> kAskRanks{kSys, 54};
inline constexpr FromServer<UChar, Lot<Ranked>> kRanks{kSys, 59};  // the player's place, who comes first
inline const LeadsAway away{kFight};
}  // namespace TrainingCmd
