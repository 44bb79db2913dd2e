#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace DestinyCmd {
constexpr int kSys = ProtocolIDConst::Destiny;
struct Piece {
  Short item_id;
  Char is_bind, line, pos;
  void Io(MsgIo& io) { io(item_id, is_bind, line, pos); }
};
struct Beast {
  Short level;
  Lot<Piece, Char> pieces;
  void Io(MsgIo& io) { io(level, pieces); }
};
struct Raised {
  bool has_worked = false;
  Char beast;
  Short level;
  void Io(MsgIo& io) {
    io(has_worked);
    if (has_worked) io(beast, level);
  }
};
inline constexpr FromServer<Lot<Beast, Char>> kAll{kSys, 1};
inline constexpr FromClient<Char, Char> kRaise{kSys, 2};  // beast, whether diamonds replace missing items
inline constexpr FromServer<Raised> kRaised{kSys, 2};
inline constexpr FromClient<UChar, UChar, Series> kWear{kSys, 5};    // beast, line, item
inline constexpr FromClient<UChar, UChar, UChar> kTakeOff{kSys, 6};  // beast, line, place
// beast, line, place, item, whether bound
inline constexpr FromServer<Char, Char, Char, Short, Char> kPiece{kSys, 6};
inline constexpr FromClient<UChar, UChar, UChar, UChar> kMix{kSys, 7};  // beast, line, place, grade
inline constexpr FromServer<bool, Short, Short> kMixed{kSys, 7};        // whether it has worked
inline constexpr FromClient<RoleAt> kBrowse{kSys, 8};
inline constexpr FromServer<RoleId, Lot<Beast, Char>> kBrowsed{kSys, 8};
}  // namespace DestinyCmd
