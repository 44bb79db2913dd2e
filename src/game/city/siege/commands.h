// Messages of the siege.
#pragma once
#include "net/activity_commands.h"

namespace SiegeCmd {
constexpr int kSys = ProtocolIDConst::Activity;
struct Info {  // the details in ActivityCmd::kInfo
  Str holder;  // guild that holds the city
  UInt left;   // seconds
  void Io(MsgIo& io) { io(holder, left); }
};
inline constexpr FromServer<Lot<ActivityCmd::Ranked>> kGuilds{kSys, 43};
inline constexpr FromServer<Str, ActivityCmd::Result> kResult{kSys, 44};  // guild that holds the city
// Seconds until the next award, 0: none; experience, prestige.
inline constexpr FromServer<UChar, Maybe<Int>, Maybe<Int>> kNextPay{kSys, 49};
inline constexpr FromClient<> kAskStanding{kSys, 31};  // ActivityCmd::kSiegeStanding answers
}  // namespace SiegeCmd
