// Messages of the training tower.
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
// The highest cleared layer, and the last one whose own award was claimed.
inline constexpr FromServer<UShort, UShort> kLayers{kSys, 60};
inline constexpr FromClient<> kFight{kSys, 51};
// whether the role has won, cleared layers
inline constexpr FromServer<bool, UShort> kResult{kSys, 61};
inline constexpr FromClient<> kAskEarned{kSys, 55};
inline constexpr FromServer<Lot<Earned>> kEarned{kSys, 57};
inline constexpr FromClient<> kTakeEarned{kSys, 52};
inline constexpr FromClient<UShort> kClaim{kSys, 53};    // layer
inline constexpr FromServer<UShort> kClaimed{kSys, 58};  // layer
inline constexpr FromClient<> kAskRanks{kSys, 54};
inline constexpr FromServer<UChar, Lot<Ranked>> kRanks{kSys, 59};  // the player's rank, the best players
inline const LeadsAway away{kFight};
}  // namespace TrainingCmd
