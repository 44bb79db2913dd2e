// Messages of the event for returning players.
#pragma once
#include "net/event_commands.h"

namespace BackCmd {
constexpr int kSys = ProtocolIDConst::Activity, kMore = ProtocolIDConst::Activity2;
using Flags = Lot<UChar>;  // 1: claimed

// Calls, and answers to them. kCalls: the role's code, day of the event, friends who have answered, claimed tiers.
inline constexpr FromServer<UInt, UChar, UChar, Flags> kCalls{kSys, 92};
inline constexpr FromServer<UChar> kDay{kSys, 102};
inline constexpr FromServer<UChar> kFriends{kSys, 96};      // friends who have answered
inline constexpr FromClient<Char> kClaimTier{kSys, 53};     // tier
inline constexpr FromServer<UChar> kTierClaimed{kSys, 94};  // tier
// whether the role returns, whether it has answered a call
inline constexpr FromServer<bool, bool> kReturns{kSys, 93};
inline constexpr FromClient<UInt> kAnswer{kSys, 54};    // code
inline constexpr FromServer<bool> kAnswered{kSys, 95};  // whether the code is valid

// Signing in.
inline constexpr FromClient<Char> kSignIn{kSys, 55};  // 1: for the role itself, 2: for a friend
// awards claimed today: for the role, for friends
inline constexpr FromServer<UChar, UChar> kSigned{kSys, 97};
inline constexpr FromServer<UChar> kFriendsSigned{kSys, 101};  // friends who have signed in today

// Gifts, by the index of their row.
inline constexpr FromServer<UInt, Flags> kBigGifts{kSys, 98};  // diamonds recharged before, claimed gifts
inline constexpr FromClient<Char> kClaimBigGift{kSys, 56};
inline constexpr FromServer<Flags> kRebates{kSys, 99};
inline constexpr FromClient<Char> kClaimRebate{kSys, 57};
inline constexpr FromServer<Flags> kPacks{kSys, 100};
inline constexpr FromClient<Char> kBuyPack{kSys, 58};

// Tasks of several types, each with grades.
struct Task {
  UInt done;
  Flags grades;
  void Io(MsgIo& io) { io(done, grades); }
};
inline constexpr FromServer<Lot<Task>> kTasks{kMore, 49};            // by type
inline constexpr FromServer<UChar, UInt> kDone{kMore, 47};           // type, how much
inline constexpr FromClient<Char, Char> kClaimGrade{kMore, 30};      // type, grade
inline constexpr FromServer<UChar, UChar> kGradeClaimed{kMore, 48};  // type, grade

inline constexpr ExchangeCommands<> kTreasure{{kMore, 51}, {kMore, 50}, {kMore, 31}, {kMore, 32}};
}  // namespace BackCmd
