// Messages of dragon casting.
#pragma once
#include "net/piece_commands.h"

namespace ZhuLongCmd {
constexpr int kSys = ProtocolIDConst::Rune;
inline constexpr LevelLineCommands kLevels{kSys, 6, 7, 8};
inline constexpr FromServer<UChar> kOpened{kSys, 9};  // line
}  // namespace ZhuLongCmd
