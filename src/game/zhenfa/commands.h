// Messages of formations.
#pragma once
#include "net/piece_commands.h"

namespace ZhenFaCmd {
constexpr int kPlaces = 6;
constexpr int kSys = ProtocolIDConst::Zodiac;
struct Line {
  UChar line;
  Lot<UChar> levels;  // by place
  void Io(MsgIo& io) { io(line, levels); }
};
inline constexpr PieceCommands kPieces{kSys, 11, 12, 12, 13};
inline constexpr FromServer<UChar, Lot<Line>> kAll{kSys, 11};  // the displayed one, and all
inline constexpr FromClient<Char> kShow{kSys, 13};             // formation; 0: none
inline constexpr FromServer<UChar> kShown{kSys, 15};
inline constexpr FromServer<UChar> kOpened{kSys, 14};  // formation
}  // namespace ZhenFaCmd
