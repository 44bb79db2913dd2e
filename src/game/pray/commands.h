// Messages of blessings.
#pragma once
#include "net/command.h"

namespace PrayCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
inline constexpr FromServer<UChar, UChar> kLeft{kSys, 100};  // of experience, of gold
inline constexpr FromClient<UChar> kPray{kSys, 92};          // 1: for experience; 2: for gold
}  // namespace PrayCmd
