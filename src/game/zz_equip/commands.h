// Messages of supreme lines, and of the inscriptions on their pieces.
#pragma once
#include "net/piece_commands.h"

namespace ZZEquipCmd {
constexpr int kLines = 3, kPlaces = 8;
constexpr int kSys = ProtocolIDConst::Destiny;
struct Piece {
  UChar pos, level;
  void Io(MsgIo& io) { io(pos, level); }
};
struct Line {
  UChar line;
  Lot<Piece> pieces;
  void Io(MsgIo& io) { io(line, pieces); }
};
inline constexpr PieceCommands kPieces{kSys, 32, 33, 35, 39};
inline constexpr FromServer<Lot<Line>> kAll{kSys, 36};
inline constexpr FromServer<UChar> kOpened{kSys, 37};  // line
inline constexpr FromClient<RoleAt> kBrowse{kSys, 34};
inline constexpr FromServer<RoleId, Lot<Line>> kBrowsed{kSys, 38};
}  // namespace ZZEquipCmd

namespace ZZInscriptionsCmd {
constexpr int kSys = ProtocolIDConst::Destiny;
struct Inscription {
  UChar pos;
  UInt item_id;
  void Io(MsgIo& io) { io(pos, item_id); }
};
inline constexpr FromServer<Lot<Lot<Inscription>>> kAll{kSys, 41};      // by line
inline constexpr FromServer<UChar, UChar> kOpened{kSys, 42};            // line, 1
inline constexpr FromClient<UChar, Series, UChar> kWear{kSys, 35};      // line, item, place
inline constexpr FromClient<UChar, UChar, UChar> kRaise{kSys, 36};      // line, place, stage
inline constexpr FromServer<UChar, Inscription> kOne{kSys, 43};         // line
inline constexpr FromClient<UChar, Lot<Series, Char>> kMelt{kSys, 37};  // line
}  // namespace ZZInscriptionsCmd
