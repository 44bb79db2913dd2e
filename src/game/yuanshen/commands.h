// Messages of the primordial spirit.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"
#include "net/item_type.h"

namespace YuanShenCmd {
constexpr int kSys = ProtocolIDConst::YuanShen;
// The types of items for each slot, from 0.
constexpr int kTypes[] = {ItemKinds::itYuanShenWeapon,   ItemKinds::itYuanShenDress,
                          ItemKinds::itYuanShenBracelet, ItemKinds::itYuanShenRing,
                          ItemKinds::itYuanShenGirdle,   ItemKinds::itYuanShenHelmet,
                          ItemKinds::itYuanShenNecklace, ItemKinds::itYuanShenBracelet,
                          ItemKinds::itYuanShenRing,     ItemKinds::itYuanShenShoes};
constexpr int kSlots = int(std::size(kTypes));
struct Piece {
  UChar slot;   // from 0
  Int item_id;  // 0: the slot is empty
  void Io(MsgIo& io) { io(slot, item_id); }
};
// Stage, levels by position; none before the first.
inline constexpr FromServer<UChar, Lot<UChar>> kSpirit{kSys, 1};
inline constexpr FromServer<UInt> kExp{kSys, 2};
inline constexpr FromServer<> kOpened{kSys, 8};
inline constexpr FromClient<Char> kRaise{kSys, 1};           // position
inline constexpr FromServer<UChar, UChar> kRaised{kSys, 3};  // position, level
inline constexpr FromClient<> kBreak{kSys, 2};
inline constexpr FromServer<> kBroken{kSys, 4};
inline constexpr FromClient<> kExchange{kSys, 3};  // gives up levels of the role for experience
inline constexpr FromServer<Lot<Piece>> kAll{kSys, 5};
inline constexpr FromServer<Piece> kOne{kSys, 6};
inline constexpr FromClient<Char, Series> kWear{kSys, 4};  // slot, item
inline constexpr FromClient<Char> kTakeOff{kSys, 5};
inline constexpr FromClient<Char, Char> kMix{kSys, 7};     // slot, recipe
inline constexpr FromServer<bool, Short> kMixed{kSys, 9};  // whether it has worked, item
inline constexpr FromClient<RoleAt> kBrowse{kSys, 6};
inline constexpr FromServer<RoleId, Lot<Int>> kBrowsed{kSys, 7};  // items, by slot
}  // namespace YuanShenCmd
