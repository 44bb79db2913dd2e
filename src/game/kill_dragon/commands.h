#pragma once
#include "net/command.h"

namespace KillDragonCmd {
constexpr int kSys = ProtocolIDConst::Rune;
inline constexpr FromServer<Lot<UChar>> kAll{kSys, 5};       // levels, by slot
inline constexpr FromClient<Char, Char> kRaise{kSys, 4};     // slot, the level that is wanted
inline constexpr FromServer<UChar, UChar> kRaised{kSys, 4};  // slot, level
}  // namespace KillDragonCmd
