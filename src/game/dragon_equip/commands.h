/*
 * Messages of rebirth: the server tells levels by slot, one or all; the client asks for the next
 * level of one.
 */
#pragma once
#include "net/command.h"

namespace DragonEquipCmd {
constexpr int kSys = ProtocolIDConst::Rune;
struct Slot {
  UChar slot, level;
  void Io(MsgIo& io) { io(slot, level); }
};
inline constexpr FromServer<bool> kOpened{kSys, 10};
inline constexpr FromServer<Slot> kOne{kSys, 11};
inline constexpr FromServer<Lot<Slot>> kAll{kSys, 12};
inline constexpr FromClient<Char, Char> kRaise{kSys, 7};  // slot, the level that is wanted
}  // namespace DragonEquipCmd
