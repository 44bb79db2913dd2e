#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace EsotericaCmd {
constexpr int kPlaces = 6;
constexpr int kSys = ProtocolIDConst::Zodiac;
struct Book {
  UChar pos;
  UShort item_id;  // 0: none is worn there
  UChar is_bind;
  void Io(MsgIo& io) { io(pos, item_id, is_bind); }
};
inline constexpr FromServer<Lot<Book>> kAll{kSys, 9};
inline constexpr FromServer<Book> kOne{kSys, 8};
inline constexpr FromClient<Series> kWear{kSys, 8};
inline constexpr FromClient<Char> kTakeOff{kSys, 9};  // place
// level, place, books; a zero series is the worn book
inline constexpr FromClient<Char, Char, Lot<Series, Char>> kMix{kSys, 10};
inline constexpr FromServer<bool> kMixed{kSys, 10};  // whether it has worked
}  // namespace EsotericaCmd
