// Messages of blessed equipment.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace PrayEquipCmd {
constexpr int kPlaces = 5;
constexpr int kSys = ProtocolIDConst::GodWeapon;
struct Piece {
  UChar slot;
  UInt item_id;  // 0: the slot is empty
  void Io(MsgIo& io) { io(slot, item_id); }
};
inline constexpr FromServer<Lot<Piece>> kAll{kSys, 7};
inline constexpr FromServer<UChar, UInt> kOne{kSys, 8};  // slot, item
inline constexpr FromClient<Series> kWear{kSys, 8};
inline constexpr FromClient<Char> kTakeOff{kSys, 9};  // slot
}  // namespace PrayEquipCmd
