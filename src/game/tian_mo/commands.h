// Messages of heavenly demons.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace TianMoCmd {
constexpr int kOrbs = 5, kTop = 10;  // of a layer; the level of a full orb
constexpr int kPlaces = 6;           // for pieces
constexpr int kSys = ProtocolIDConst::GodWeapon;
struct Piece {
  UChar pos;
  UShort item_id;
  UChar stars;
  void Io(MsgIo& io) { io(pos, item_id, stars); }
};
inline constexpr FromServer<Lot<Piece>> kPieces{kSys, 21};
inline constexpr FromServer<Piece> kPiece{kSys, 20};
inline constexpr FromClient<UChar, Series> kWear{kSys, 17};  // place, item
inline constexpr FromClient<UChar> kAddStar{kSys, 18};       // place
inline constexpr FromServer<> kStarAdded{kSys, 25};
inline constexpr FromServer<UChar, Lot<UChar>> kLayer{kSys, 22};  // layer, levels of its orbs
inline constexpr FromClient<> kClimb{kSys, 19};
inline constexpr FromServer<UChar, UChar> kOrb{kSys, 23};  // orb, level
inline constexpr FromServer<> kOpened{kSys, 24};
}  // namespace TianMoCmd
