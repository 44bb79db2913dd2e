// What the server tells of the martial league.
#pragma once
#include "net/activity_commands.h"

namespace WulinCmd {
constexpr int kSys = ProtocolIDConst::Activity;
// The player's, 0: none; who is ahead.
inline constexpr FromServer<Short, Lot<ActivityCmd::Ranked>> kRanks{kSys, 39};
inline constexpr FromServer<ActivityCmd::Result> kResult{kSys, 40};
inline constexpr FromServer<UChar, Maybe<Int>> kNextPay{kSys, 48};  // in so many seconds, 0: never; gold
}  // namespace WulinCmd
