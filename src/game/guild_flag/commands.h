#pragma once
#include "net/activity_commands.h"

namespace GuildFlagCmd {
constexpr int kSys = ProtocolIDConst::Activity;
struct Info {  // the details in ActivityCmd::kInfo
  UInt left;   // seconds
  UInt points;
  UChar rank;  // 0: none
  void Io(MsgIo& io) { io(left, points, rank); }
};
// guilds that hold the flags, factor of the player's points
inline constexpr FromServer<Str, Str, Str, UChar> kFlags{kSys, 41};
inline constexpr FromServer<ActivityCmd::Result> kResult{kSys, 42};
// seconds until the next award, 0: never; experience, coins
inline constexpr FromServer<UChar, Maybe<Int>, Maybe<Int>> kNextPay{kSys, 47};
inline constexpr FromClient<> kAskStanding{kSys, 32};  // ActivityCmd::kFlagStanding answers
}  // namespace GuildFlagCmd
