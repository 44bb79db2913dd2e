// Messages of supreme investments.
#pragma once
#include "net/command.h"

namespace ZZInvestCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Plan {
  UChar index, day;
  bool is_claimed = false;  // today's award
  void Io(MsgIo& io) { io(index, day, is_claimed); }
};
inline constexpr FromServer<Lot<Plan>> kPlans{kSys, 211};
inline constexpr FromServer<Char> kState{kSys, 212};            // 0: plans are sold
inline constexpr FromServer<UChar, UChar> kBought{kSys, 209};   // plan, day
inline constexpr FromClient<UChar> kClaim{kSys, 168};           // plan
inline constexpr FromServer<UChar, UChar> kClaimed{kSys, 210};  // plan, day
}  // namespace ZZInvestCmd
