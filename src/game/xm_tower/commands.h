// Messages of the tower of heart demons.
#pragma once
#include "net/leads_away.h"

namespace XMTowerCmd {
constexpr int kSys = ProtocolIDConst::Misc2;
// the highest floor, seconds that are left today
inline constexpr FromServer<UChar, UInt> kInfo{kSys, 221};
inline constexpr FromClient<Char> kEnter{kSys, 178};  // floor; 0: the highest
inline const LeadsAway away{kEnter};
}  // namespace XMTowerCmd
