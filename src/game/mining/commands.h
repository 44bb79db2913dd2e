// Messages of the mine.
#pragma once
#include "net/leads_away.h"

namespace MiningCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr FromClient<> kEnter{kSys, 64}, kBetterPick{kSys, 66};
// The pick, visits of today, ore of this visit, veins left.
inline constexpr FromServer<UChar, UChar, UShort, UChar> kState{kSys, 65};
inline const LeadsAway away{kEnter};
}  // namespace MiningCmd
