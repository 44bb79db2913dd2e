// Messages of runes.
#pragma once
#include "net/command.h"
#include "net/common_reader.h"

namespace RuneCmd {
constexpr int kSlots = 8;
constexpr int kSys = ProtocolIDConst::Rune;
inline constexpr FromServer<Lot<Int>> kAll{kSys, 13};                       // items, by slot; 0: it is empty
inline constexpr FromServer<Char, Int> kOne{kSys, 14};                      // slot, item
inline constexpr FromClient<Series, UChar> kWear{kSys, 1};                  // item, slot
inline constexpr FromClient<UChar> kTakeOff{ProtocolIDConst::General, 79};  // slot
inline constexpr FromClient<UChar> kRaise{kSys, 9};                         // slot
inline constexpr FromClient<Lot<Series, Int>> kMelt{kSys, 10};
}  // namespace RuneCmd
