// Messages of the god furnace. Slots count from 0.
#pragma once
#include "net/command.h"

namespace GodFurnaceCmd {
constexpr int kSlots = 4;
constexpr int kSys = ProtocolIDConst::GodFurnace;
struct Slot {
  Short level;
  UInt points;
  void Io(MsgIo& io) { io(level, points); }
};
inline constexpr FromServer<Lot<Slot, Char>> kAll{kSys, 1};
inline constexpr FromClient<UChar, UChar> kRaise{kSys, 1};  // slot, 0
inline constexpr FromServer<Char, Short> kRaised{kSys, 2};  // slot, level
inline constexpr FromServer<UChar, UInt> kPoints{kSys, 8};  // slot, points
inline constexpr FromServer<Unread> kBloodRune{kSys, 13};   // shows the notice of the blood rune
}  // namespace GodFurnaceCmd
