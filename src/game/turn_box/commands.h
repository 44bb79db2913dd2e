// Messages of boxes with a wheel.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace TurnBoxCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Award {
  UChar type;  // tagAwardType
  UShort item_id;
  UInt count;
  void Io(MsgIo& io) { io(type, item_id, count); }
};
inline constexpr FromClient<Series> kOpen{kSys, 67};
// the box and its item, the free award, the prizes on the wheel
inline constexpr FromServer<Series, UShort, Award, Lot<Award>> kBox{kSys, 72};
inline constexpr FromClient<> kClaimFree{kSys, 68};
inline constexpr FromClient<> kTurn{kSys, 69};
inline constexpr FromServer<UChar> kTurned{kSys, 74};  // cell
inline constexpr FromClient<> kClaim{kSys, 70};        // once the pointer has stopped
// unused; turns left, price of the next one
inline constexpr FromServer<UChar, UChar, UInt> kLeft{kSys, 73};
}  // namespace TurnBoxCmd
