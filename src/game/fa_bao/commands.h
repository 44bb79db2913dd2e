#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace FaBaoCmd {
constexpr int kTypes = 6, kPlaces = 6;
constexpr int kSkillFrom = 5;  // the lowest stage of a suit that has the skill
constexpr int kSys = ProtocolIDConst::GodWeapon;
struct Piece {
  UChar pos;
  Short item_id;  // 0: the place is empty
  void Io(MsgIo& io) { io(pos, item_id); }
};
struct Treasure {
  Short level;
  Lot<Piece> worn;
  void Io(MsgIo& io) { io(level, worn); }
};
// type, whether diamonds replace missing items
inline constexpr FromClient<Char, bool> kLevelUp{kSys, 10};
inline constexpr FromClient<Char, Char, Series> kWear{kSys, 11};   // type, place, item
inline constexpr FromServer<UChar, Short> kLevel{kSys, 9};         // type, level
inline constexpr FromServer<UChar, UChar, Short> kWorn{kSys, 10};  // type, place, item
inline constexpr FromServer<Lot<Treasure>> kAll{kSys, 11};         // by type
inline constexpr FromServer<> kOpened{kSys, 12};
}  // namespace FaBaoCmd
