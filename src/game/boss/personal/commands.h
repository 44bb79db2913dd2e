// Messages of personal bosses. A boss is a row of GameFubenCfg.
#pragma once
#include "net/command.h"

namespace PersonalBossCmd {
constexpr int kSys = ProtocolIDConst::Misc;
struct Left {  // today
  UShort entries;
  UChar buys;
  void Io(MsgIo& io) { io(entries, buys); }
};
inline constexpr FromClient<> kAskAll{kSys, 140};
inline constexpr FromClient<UChar> kEnter{kSys, 141};      // row
inline constexpr FromClient<UChar> kBuy{kSys, 143};        // row
inline constexpr FromServer<UInt> kKilled{kSys, 19};       // row i is bit i - 1
inline constexpr FromServer<Lot<Left>> kAll{kSys, 138};    // by row
inline constexpr FromServer<UChar, Left> kOne{kSys, 140};  // row
}  // namespace PersonalBossCmd
