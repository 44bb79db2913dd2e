// Messages of the book of cards.
#pragma once
#include "net/command.h"

namespace CardHandleCmd {
constexpr int kSys = ProtocolIDConst::CardHandle;
struct Card {
  UChar cls, suit, index, level;
  void Io(MsgIo& io) { io(cls, suit, index, level); }
};
inline constexpr FromClient<> kAsk{kSys, 1};
inline constexpr FromServer<Lot<Card, UShort>> kAll{kSys, 1};
inline constexpr FromClient<UChar, UChar, UChar> kRaise{kSys, 3};  // class, suit, card
inline constexpr FromServer<Card> kRaised{kSys, 3};
inline constexpr FromServer<Lot<Int>> kPools{kSys, 6};   // points of super cards
inline constexpr FromServer<UChar, Int> kPool{kSys, 7};  // pool, points
}  // namespace CardHandleCmd
