// Requests that game/misc sends for all features. At the local server the feature that each belongs to
// answers it.
#pragma once
#include "net/leads_away.h"
#include "net/messages/general_cmd.h"

namespace MiscCmd {
constexpr int kSys = ProtocolIDConst::General;

inline constexpr FromServer<bool> kCheatGuide{kSys, GeneralCmd.AvoidCheat};  // its award can be claimed
inline constexpr FromClient<> kClaimCheatGuide{kSys, GeneralCmd.AvoidCheat};
inline constexpr FromClient<Char> kRevive{kSys, GeneralCmd.Revive};  // REALIVE_TYPE

// Teleports of the role.
// ChuansongPoint
inline constexpr FromClient<UShort> kFly{kSys, GeneralCmd.QuicklyTransmit};
// scene, x, y
inline constexpr FromClient<UShort, UShort, UShort> kTransfer{kSys, GeneralCmd.SceneTransfer};
inline constexpr FromClient<Int> kFlyToQuest{kSys, GeneralCmd.QuestTransfer};  // quest
// texts of the call for help
inline constexpr FromClient<Str, Str, Str, Str> kFollowCall{kSys, GeneralCmd.HelpTransfer};

inline constexpr FromClient<bool> kFindMonster{kSys, GeneralCmd.FindMonster};             // only bosses
inline constexpr FromServer<Int, UShort, UShort> kMonster{kSys, GeneralCmd.FindMonster};  // kind, x, y

inline constexpr FromClient<LL> kDig{kSys, GeneralCmd.DigBoss};         // corpse
inline constexpr FromServer<UChar> kDug{kSys, GeneralCmd.DigResult};    // state of the dig
inline constexpr FromClient<UChar> kTurn{kSys, GeneralCmd.SetRoleDir};  // direction

// CHARGE_SHOW_TYPE
inline constexpr FromClient<UChar> kPrices{kSys, GeneralCmd.RechargeType};
inline constexpr FromClient<Int, Int> kPayWithTokens{kSys, GeneralCmd.TokenRecharge};  // amount, type

// Merges and the cross server, in a message of the treasure hunt: number of merges, day of the first crossing, number of servers that
// cross, start of the crossing in seconds since SERVER_TIME_OFFSET.
inline constexpr FromServer<UShort, UShort, UChar, UInt> kMerges{ProtocolIDConst::Dream, 23};

struct Medicines {
  UShort items[6];  // by place; 0: none
  void Io(MsgIo& io) {
    for (UShort& item : items) io(item);
  }
};
inline constexpr FromServer<Medicines> kMedicines{kSys, GeneralCmd.MedicineBar};
inline constexpr FromClient<Medicines> kSetMedicines{kSys, GeneralCmd.MedicineBar};
inline const LeadsAway away{kFly, kTransfer, kFlyToQuest, kFollowCall};
}  // namespace MiscCmd
