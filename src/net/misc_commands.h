// What one handler of the client asks for all (game/misc), and the features answer whose business it is.
#pragma once
#include "net/leads_away.h"
#include "net/messages/general_cmd.h"

namespace MiscCmd {
constexpr int kSys = ProtocolIDConst::General;

inline constexpr FromServer<bool> kCheatGuide{kSys, GeneralCmd.AvoidCheat};  // whether its award waits
inline constexpr FromClient<> kClaimCheatGuide{kSys, GeneralCmd.AvoidCheat};
inline constexpr FromClient<Char> kRevive{kSys, GeneralCmd.Revive};  // REALIVE_TYPE

// Ways to go somewhere at once.
// ChuansongPoint
inline constexpr FromClient<UShort> kFly{kSys, GeneralCmd.QuicklyTransmit};
// scene, x, y
inline constexpr FromClient<UShort, UShort, UShort> kTransfer{kSys, GeneralCmd.SceneTransfer};
inline constexpr FromClient<Int> kFlyToQuest{kSys, GeneralCmd.QuestTransfer};  // quest
// as the call said it
inline constexpr FromClient<Str, Str, Str, Str> kFollowCall{kSys, GeneralCmd.HelpTransfer};

inline constexpr FromClient<bool> kFindMonster{kSys, GeneralCmd.FindMonster};             // a boss
inline constexpr FromServer<Int, UShort, UShort> kMonster{kSys, GeneralCmd.FindMonster};  // kind, x, y

inline constexpr FromClient<LL> kDig{kSys, GeneralCmd.DigBoss};         // corpse
inline constexpr FromServer<UChar> kDug{kSys, GeneralCmd.DigResult};    // how it goes on
inline constexpr FromClient<UChar> kTurn{kSys, GeneralCmd.SetRoleDir};  // direction

// which the client shows
inline constexpr FromClient<UChar> kPrices{kSys, GeneralCmd.RechargeType};
inline constexpr FromClient<Int, Int> kPayWithTokens{kSys, GeneralCmd.TokenRecharge};  // amount, type

// Merges of the server and its way across, which travel among the messages of the treasure hunt: how often it was merged, the day of
// the first crossing, servers that cross, and when that began, in seconds since SERVER_TIME_OFFSET.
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
