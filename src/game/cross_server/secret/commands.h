#pragma once
#include "net/leads_away.h"

namespace SecretAreaCmd {
constexpr int kSys = ProtocolIDConst::CrossServer;
enum MJ_STATE { Close, Open, DoorClose };  // the boss is dead; the door is open; it is shut
struct Door {
  UChar state;  // MJ_STATE
  UInt left;    // seconds until the door opens
  void Io(MsgIo& io) { io(state, left); }
};
inline constexpr FromClient<> kAskDoors{kSys, 6};
inline constexpr FromServer<Lot<Door>> kDoors{kSys, 11};
inline constexpr FromClient<UChar> kEnter{kSys, 7};  // door
inline constexpr FromServer<UChar> kWait{kSys, 12};  // seconds until the role may come again
inline constexpr FromServer<bool> kOpens{kSys, 10};
inline const LeadsAway away{kEnter};
}  // namespace SecretAreaCmd
