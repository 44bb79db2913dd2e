// Messages of gifts whose price is drawn.
#pragma once
#include "net/command.h"

namespace ValueGiftCmd {
constexpr int kSys = ProtocolIDConst::Misc;
struct Gift {
  UChar is_bought;
  UInt reduced;  // diamonds off the price
  UChar percent;
  void Io(MsgIo& io) { io(is_bought, reduced, percent); }
};
inline constexpr FromClient<> kAsk{kSys, 18};
inline constexpr FromServer<Lot<Gift>> kAll{kSys, 18};
inline constexpr FromClient<UChar, UChar> kDrawOrBuy{kSys, 19};  // gift; 1: draws its price, 2: buys it
}  // namespace ValueGiftCmd
