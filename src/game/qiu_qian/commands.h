// Messages of drawing lots.
#pragma once
#include "net/command.h"

namespace QiuQianCmd {
constexpr int kDraws = 10;  // that complete the event; the local server gives as many each day
constexpr int kSys = ProtocolIDConst::Misc;
enum LogMode { Added = 1, Anew };
struct Drawn {
  Str name;
  UChar stick;
  void Io(MsgIo& io) { io(name, stick); }
};
inline constexpr FromServer<UChar, Lot<Drawn>> kLog{kSys, 220};  // LogMode
inline constexpr FromServer<UShort, UShort> kInfo{kSys, 221};    // draws left, draws made
inline constexpr FromClient<> kDraw{kSys, 221};
inline constexpr FromServer<UChar> kResult{kSys, 222};  // stick
inline constexpr FromClient<> kClaim{kSys, 222};
}  // namespace QiuQianCmd
