// Messages of treasure-seizing.
#pragma once
#include "net/command.h"
#include "net/sent_award.h"

namespace DuoBaoCmd {
constexpr int kSys = ProtocolIDConst::Activity;
enum BoxState { Guarded, Owned, CanOpen, OnGround };
struct Info {  // the details in ActivityCmd::kInfo
  UInt left;   // seconds
  Int opens;   // seconds until the box can be opened
  Str owner;   // of the box; "": none
  Char box;
  void Io(MsgIo& io) { io(left, opens, owner, box); }
};
inline constexpr FromServer<Str, Char> kBox{kSys, 36};  // owner, state
inline constexpr FromClient<> kOpen{kSys, 29};
inline constexpr FromServer<Lot<SentAward>> kGained{kSys, 37};  // by the player, so far
// winner, contents of the box, awards of the player
inline constexpr FromServer<Str, Lot<SentAward>, Lot<SentAward>> kResult{kSys, 38};
}  // namespace DuoBaoCmd
