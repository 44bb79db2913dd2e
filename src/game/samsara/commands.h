// Messages of reincarnation: its level, its equipment, and the enchantments of the slots.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace SamsaraCmd {
constexpr int kSlots = 6;
constexpr int kSys = ProtocolIDConst::Samsara;
struct Piece {
  UChar slot;
  UInt item_id;  // 0: the slot is empty
  UChar is_bind, stars;
  void Io(MsgIo& io) { io(slot, item_id, is_bind, stars); }
};
struct Slot : Piece {
  UShort enchantment;
  void Io(MsgIo& io) {
    Piece::Io(io);
    io(enchantment);
  }
};
inline constexpr FromServer<UShort, UInt> kLevel{kSys, 1};  // level, experience
inline constexpr FromClient<> kRaise{kSys, 2};
inline constexpr FromClient<> kExchange{kSys, 1};     // levels of the role for experience
inline constexpr FromServer<UShort> kTimes{kSys, 2};  // exchanges left
inline constexpr FromClient<Char> kBuy{kSys, 12};     // number of exchanges
inline constexpr FromServer<UChar> kBought{kSys, 13};
inline constexpr FromServer<Lot<Slot>> kAll{kSys, 3};
// Item, whether it is bound, stars, slot, enchantment.
inline constexpr FromServer<UInt, UChar, UChar, UChar, UShort> kOne{kSys, 4};
inline constexpr FromServer<> kOpened{kSys, 7};
inline constexpr FromClient<Series> kWear{kSys, 3};
inline constexpr FromClient<Char> kTakeOff{kSys, 5};
inline constexpr FromClient<Char> kAddStar{kSys, 4};  // slot
inline constexpr FromServer<> kStarAdded{kSys, 6};
inline constexpr FromClient<RoleAt> kBrowse{kSys, 6};
inline constexpr FromServer<RoleId, UShort, Lot<Piece>> kBrowsed{kSys, 5};  // level
}  // namespace SamsaraCmd

namespace SamsaraEnchantCmd {
constexpr int kSys = ProtocolIDConst::Samsara;
inline constexpr FromServer<Lot<UShort>> kAll{kSys, 20};  // levels, by slot
inline constexpr FromServer<> kOpened{kSys, 22};
inline constexpr FromClient<UChar> kEnchant{kSys, 18};  // slot
// slot, level, whether it has worked
inline constexpr FromServer<UChar, UShort, bool> kEnchanted{kSys, 19};
inline constexpr FromClient<RoleAt> kBrowse{kSys, 19};
inline constexpr FromServer<RoleId, Lot<UShort>> kBrowsed{kSys, 21};
}  // namespace SamsaraEnchantCmd
