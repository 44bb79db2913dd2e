// Messages of prestige.
#pragma once
#include "net/command.h"

namespace ShenWeiCmd {
constexpr int kSys = ProtocolIDConst::Misc;
struct Measure {  // progress that only the server knows
  Char kind;
  Int value;
  void Io(MsgIo& io) { io(kind, value); }
};
struct Quest {
  Char index, claimed;
  void Io(MsgIo& io) { io(index, claimed); }
};
inline constexpr FromServer<Lot<Measure>> kMeasures{kSys, 20};
inline constexpr FromServer<Lot<Quest, Char>> kQuests{kSys, 21};
inline constexpr FromClient<> kRaise{kSys, 22};
inline constexpr FromClient<UChar> kClaim{kSys, 23};  // quest
}  // namespace ShenWeiCmd
