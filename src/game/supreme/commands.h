// Messages of supreme equipment and its vein.
#pragma once
#include "net/refined_piece.h"

namespace SupremeCmd {
constexpr int kKinds[] = {0, 1, 2, 3, 4, 5, 5, 6, 6, 7, 8};  // the pieces for each slot, by their suitId
constexpr int kSlots = int(std::size(kKinds)) - 1;
constexpr int kSys = ProtocolIDConst::Ancient;
struct Seen {
  Char slot;
  UShort item_id;
  UChar level;
  Lot<AttrRow> rows;
  void Io(MsgIo& io) { io(slot, item_id, level, rows); }
};
inline constexpr FromServer<Lot<RefinedPiece>> kAll{kSys, 27};
inline constexpr FromServer<RefinedPiece> kOne{kSys, 26};
inline constexpr FromServer<> kOpened{kSys, 28};
inline constexpr FromClient<UChar, Series> kWear{kSys, 28};  // slot, item
inline constexpr FromClient<UChar> kTakeOff{kSys, 29};
inline constexpr FromClient<UShort> kExchange{kSys, 26};     // the item that is wanted
inline constexpr FromClient<UChar, UChar> kMix{kSys, 27};    // slot, recipe
inline constexpr FromServer<Char, UShort> kMixed{kSys, 25};  // always 1, item
inline constexpr FromClient<RoleAt> kBrowse{kSys, 30};
inline constexpr FromServer<RoleId, Lot<Seen>> kBrowsed{kSys, 29};
}  // namespace SupremeCmd

namespace SupremeVeinCmd {
constexpr int kSys = ProtocolIDConst::Ancient;
inline constexpr FromServer<UShort, UShort> kAll{kSys, 21};  // level, points
inline constexpr FromServer<> kOpened{kSys, 24};
inline constexpr FromClient<> kRaise{kSys, 24};
inline constexpr FromServer<UShort> kRaised{kSys, 22};     // level
inline constexpr FromClient<UShort> kActivate{kSys, 25};   // point
inline constexpr FromServer<UShort> kActivated{kSys, 23};  // points
}  // namespace SupremeVeinCmd
