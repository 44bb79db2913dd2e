// Messages of red packets.
#pragma once
#include "net/command.h"

namespace RedPacketCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Opened {
  UChar index;
  UInt value;
  void Io(MsgIo& io) { io(index, value); }
};
inline constexpr FromClient<UChar> kOpen{kSys, 95};           // packet
inline constexpr FromServer<UChar, UInt> kOpened{kSys, 103};  // packet, value
inline constexpr FromClient<> kAsk{kSys, 96};
// uncollected value, its packet, opened packets
inline constexpr FromServer<UInt, UChar, Lot<Opened>> kAll{kSys, 104};
inline constexpr FromClient<> kCollect{kSys, 97};
}  // namespace RedPacketCmd
