// Messages of official ranks.
#pragma once
#include "net/command.h"

namespace OfficeCmd {
enum { Ask = 1, Raise };
inline constexpr FromClient<UChar> kDo{ProtocolIDConst::Misc, 31};            // Ask or Raise
inline constexpr FromServer<UInt, UShort> kLevel{ProtocolIDConst::Misc, 31};  // honour, level
inline constexpr FromClient<UChar> kBuySeal{ProtocolIDConst::Ancient, 9};     // row of ExchangeChopEquip
}  // namespace OfficeCmd
