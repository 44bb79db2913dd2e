#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace EpicCmd {
constexpr int kPlaces = 10;
constexpr int kFirstStage = 5;  // of the first piece in a place
constexpr int kSys = ProtocolIDConst::GodWeapon;
struct Piece {
  UChar pos;
  UShort item_id;
  void Io(MsgIo& io) { io(pos, item_id); }
};
inline constexpr FromServer<Lot<Piece>> kAll{kSys, 4};
inline constexpr FromClient<Series> kWear{kSys, 3};
inline constexpr FromServer<Piece> kWorn{kSys, 5};
inline constexpr FromClient<UChar> kRaise{kSys, 6};  // place
inline constexpr FromServer<Piece> kRaised{kSys, 6};
inline constexpr FromClient<bool> kRaiseSoul{kSys, 5};  // whether diamonds replace missing points
inline constexpr FromClient<Series> kTakeApart{kSys, 7};
}  // namespace EpicCmd
