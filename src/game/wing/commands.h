// Messages of wings.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace WingCmd {
constexpr int kSys = ProtocolIDConst::Wing;
struct Piece {
  Char pos;
  Int item_id;
  Char line;
  void Io(MsgIo& io) { io(pos, item_id, line); }
};
inline constexpr FromServer<Lot<Piece, Char>> kAll{kSys, 1};
// item, place, line; 0: the place is empty
inline constexpr FromServer<Int, Char, Char> kPiece{kSys, 2};
// always 0; whether diamonds pay for missing material
inline constexpr FromClient<UChar, UChar> kRaise{kSys, 1};
inline constexpr FromClient<Series, UChar> kWear{kSys, 2};        // item, line
inline constexpr FromClient<UChar, UChar> kTakeOff{kSys, 5};      // place, line
inline constexpr FromClient<UChar, UChar, UChar> kMix{kSys, 7};   // line, place, recipe
inline constexpr FromServer<bool, Short, Short> kMixed{kSys, 7};  // whether it has worked
inline constexpr FromClient<RoleAt> kBrowse{kSys, 8};
inline constexpr FromServer<RoleId, Lot<Piece, Char>> kBrowsed{kSys, 8};
}  // namespace WingCmd
