// Messages of golden equipment: the pieces, the soul stones in them and in pieces of reincarnation, and the levels of the slots.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"
#include "net/item_type.h"

namespace GoldenEquipCmd {
// The types of items for each slot, from 1.
constexpr int kTypes[] = {0,
                          ItemKinds::itGoldenEquipWeapon,
                          ItemKinds::itGoldenEquipDress,
                          ItemKinds::itGoldenEquipBracelet,
                          ItemKinds::itGoldenEquipRing,
                          ItemKinds::itGoldenEquipGirdle,
                          ItemKinds::itGoldenEquipHelmet,
                          ItemKinds::itGoldenEquipNecklace,
                          ItemKinds::itGoldenEquipBracelet,
                          ItemKinds::itGoldenEquipRing,
                          ItemKinds::itGoldenEquipShoes};
constexpr int kSlots = int(std::size(kTypes)) - 1, kHoles = 4;  // holes of each piece, for souls
constexpr int kSys = ProtocolIDConst::Samsara;
struct Piece {
  UChar slot;
  UInt item_id;  // 0: the slot is empty
  void Io(MsgIo& io) { io(slot, item_id); }
};
inline constexpr FromServer<Lot<Piece>> kAll{kSys, 9};
inline constexpr FromServer<UChar, UInt> kOne{kSys, 8};  // slot, item
inline constexpr FromServer<> kOpened{kSys, 12};
inline constexpr FromClient<Series, Char> kWear{kSys, 7};  // item, slot
inline constexpr FromClient<Char> kTakeOff{kSys, 8};
inline constexpr FromClient<Char, Char> kRaise{kSys, 9};  // slot, recipe
inline constexpr FromClient<Lot<Series, Char>> kMelt{kSys, 15};
inline constexpr FromServer<UChar> kExchanged{kSys, 10};  // 0: it has worked
inline constexpr FromClient<RoleAt> kBrowse{kSys, 11};
inline constexpr FromServer<RoleId, Lot<Piece>> kBrowsed{kSys, 11};
}  // namespace GoldenEquipCmd

namespace SoulStoneCmd {
enum PieceType { OfSamsara = 1, OfGolden };  // pieces with holes for stones
constexpr int kSys = ProtocolIDConst::Samsara;
struct Piece {
  UChar type, slot;
  Lot<UInt> stones;  // by hole; 0: it is empty
  void Io(MsgIo& io) { io(type, slot, stones); }
};
inline constexpr FromServer<Lot<Piece>> kAll{kSys, 14};
inline constexpr FromServer<UChar, UChar, UChar, UInt> kOne{kSys, 16};  // type, slot, hole, item
// type, slot, hole, item; a zero series takes the stone out
inline constexpr FromClient<Char, Char, Char, Series> kInlay{kSys, 14};
inline constexpr FromClient<Series> kMix{kSys, 13};               // a stone with others of its kind
inline constexpr FromClient<UInt> kMake{kSys, 17};                // the item that is wanted
inline constexpr FromServer<> kMixed{kSys, 17}, kMade{kSys, 18};  // the answers
inline constexpr FromClient<RoleAt> kBrowse{kSys, 16};
inline constexpr FromServer<RoleId, Lot<Piece>> kBrowsed{kSys, 15};
}  // namespace SoulStoneCmd

namespace GoldenStrengthCmd {
constexpr int kSys = ProtocolIDConst::Equip;
inline constexpr FromServer<Lot<UShort>> kAll{kSys, 50};  // by slot
// slot, whether diamonds replace missing stones
inline constexpr FromClient<UChar, bool> kRaise{kSys, 52};
inline constexpr FromServer<UChar, UShort, bool> kRaised{kSys, 51};  // slot, level, whether it has worked
inline constexpr FromClient<RoleAt> kBrowse{kSys, 53};
inline constexpr FromServer<RoleId, Lot<UShort>> kBrowsed{kSys, 52};
}  // namespace GoldenStrengthCmd
