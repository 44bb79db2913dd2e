// Requests that game/misc sends for all features. At the local server the feature that each belongs to
// answers it.
#pragma once
#include "net/leads_away.h"

namespace MiscCmd {
constexpr int kSys = ProtocolIDConst::General;

inline constexpr FromServer<bool> kCheatGuide{kSys, 11};  // its award can be claimed
inline constexpr FromClient<> kClaimCheatGuide{kSys, 11};
inline constexpr FromClient<Char> kRevive{kSys, 2};  // REALIVE_TYPE

// Teleports of the role.
// ChuansongPoint
inline constexpr FromClient<UShort> kFly{kSys, 3};
// scene, x, y
inline constexpr FromClient<UShort, UShort, UShort> kTransfer{kSys, 4};
inline constexpr FromClient<Int> kFlyToQuest{kSys, 5};  // quest
// texts of the call for help
inline constexpr FromClient<Str, Str, Str, Str> kFollowCall{kSys, 10};

inline constexpr FromClient<bool> kFindMonster{kSys, 21};             // only bosses
inline constexpr FromServer<Int, UShort, UShort> kMonster{kSys, 21};  // kind, x, y

inline constexpr FromClient<LL> kDig{kSys, 6};      // corpse
inline constexpr FromServer<UChar> kDug{kSys, 7};   // state of the dig
inline constexpr FromClient<UChar> kTurn{kSys, 8};  // direction

// CHARGE_SHOW_TYPE
inline constexpr FromClient<UChar> kPrices{kSys, 12};
inline constexpr FromClient<Int, Int> kPayWithTokens{kSys, 13};  // amount, type

// Merges and the cross server, in a message of the treasure hunt: number of merges, days since this server last joined the cross server,
// how often it has joined, time of the last joining in seconds since SERVER_TIME_OFFSET.
inline constexpr FromServer<UShort, UShort, UChar, UInt> kMerges{ProtocolIDConst::Dream, 23};

struct Medicines {
  UShort items[6];  // by place; 0: none
  void Io(MsgIo& io) {
    for (UShort& item : items) io(item);
  }
};
inline constexpr FromServer<Medicines> kMedicines{kSys, 9};
inline constexpr FromClient<Medicines> kSetMedicines{kSys, 9};
inline const LeadsAway away{kFly, kTransfer, kFlyToQuest, kFollowCall};
}  // namespace MiscCmd
