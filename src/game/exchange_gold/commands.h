#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace ExchangeGoldCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
struct Quota {
  Char left;
  Str last;  // player of the last exchange
  void Io(MsgIo& io) { io(left, last); }
};
inline constexpr FromClient<UChar, UChar> kAsk{kSys, 12};  // kind, grade
// kind, round, seconds left, grade
inline constexpr FromServer<Char, Char, UInt, Char, Lot<Quota, Char>> kQuotas{kSys, 12};
inline constexpr FromClient<Char, Short, Series> kExchange{kSys, 13};  // kind, count, item
inline constexpr FromServer<bool, Char> kExchanged{kSys, 13};          // whether it has worked
}  // namespace ExchangeGoldCmd
