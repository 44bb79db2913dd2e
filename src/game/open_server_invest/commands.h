// Messages of the investments of a new server, which pay grade by grade.
#pragma once
#include "net/command.h"

namespace InvestCmd {
constexpr int kSys = ProtocolIDConst::Activity3;
struct Bought {
  UChar tier;
  Lot<Char, Char> claimed;  // grades
  void Io(MsgIo& io) { io(tier, claimed); }
};
inline constexpr FromServer<Lot<Bought>> kAll{kSys, 30};
inline constexpr FromServer<UChar> kBought{kSys, 33};        // tier
inline constexpr FromClient<UChar, UChar> kClaim{kSys, 25};  // tier, grade
inline constexpr FromServer<UChar, UChar> kClaimed{kSys, 31};
inline constexpr FromClient<UChar> kAskBuyers{kSys, 26};         // tier
inline constexpr FromServer<UChar, Lot<Str>> kBuyers{kSys, 32};  // tier, the newest first
}  // namespace InvestCmd
