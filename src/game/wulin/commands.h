// Messages of the martial league.
#pragma once
#include "net/activity_commands.h"

namespace WulinCmd {
constexpr int kSys = ProtocolIDConst::Activity;
// The player's rank, 0: none; the best players.
inline constexpr FromServer<Short, Lot<ActivityCmd::Ranked>> kRanks{kSys, 39};
inline constexpr FromServer<ActivityCmd::Result> kResult{kSys, 40};
inline constexpr FromServer<UChar, Maybe<Int>> kNextPay{kSys, 48};  // seconds until then, 0: none; gold
}  // namespace WulinCmd
