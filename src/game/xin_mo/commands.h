// Messages of heart demons.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"
#include "net/item_type.h"

namespace XinMoCmd {
constexpr int kSys = ProtocolIDConst::GodWeapon;
constexpr int kPlaces = 10;  // of each demon
// The types of items for each demon.
constexpr int kTypes[] = {ItemKinds::itXinMo1, ItemKinds::itXinMo2, ItemKinds::itXinMo3,
                          ItemKinds::itXinMo4, ItemKinds::itXinMo5, ItemKinds::itXinMo6};
constexpr double kWholeRate = 10000;
struct Piece {
  UChar pos;
  UShort item_id, stones;  // used on the piece
  Int rate;                // that they add, see kWholeRate
  void Io(MsgIo& io) { io(pos, item_id, stones, rate); }
};
struct Seen {
  UShort level;
  Lot<Piece> pieces;
  void Io(MsgIo& io) { io(level, pieces); }
};
struct Demon {
  bool is_awake = false;
  Seen all;
  void Io(MsgIo& io) { io(is_awake, all); }
};
inline constexpr FromServer<Lot<Demon>> kAll{kSys, 16};
inline constexpr FromClient<UChar, Series> kWear{kSys, 12};  // demon, item
inline constexpr FromServer<UChar, Piece> kWorn{kSys, 13};   // demon
// demon, 1: diamonds pay for missing material
inline constexpr FromClient<UChar, UChar> kRaise{kSys, 13};
inline constexpr FromServer<UChar, UShort> kRaised{kSys, 14};               // demon, level
inline constexpr FromClient<UChar, UChar, Series> kRefine{kSys, 14};        // demon, place, stone
inline constexpr FromServer<UChar, UChar, UShort, Int> kRefined{kSys, 15};  // demon, place, stones, rate
inline constexpr FromClient<UChar> kWake{kSys, 15};
inline constexpr FromServer<UChar> kAwoken{kSys, 17};
inline constexpr FromServer<> kOpened{kSys, 18};
inline constexpr FromClient<RoleAt> kBrowse{kSys, 16};
inline constexpr FromServer<RoleId, Lot<Seen>> kBrowsed{kSys, 19};
}  // namespace XinMoCmd
