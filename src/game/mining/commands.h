// Messages of the mine.
#pragma once
#include "net/leads_away.h"
#include "net/messages/general_cmd.h"

namespace MiningCmd {
constexpr int kSys = ProtocolIDConst::General;
inline constexpr FromClient<> kEnter{kSys, GeneralCmd.MineEnter}, kBetterPick{kSys, GeneralCmd.MinePick};
// The pick, visits of today, ore of this visit, veins left.
inline constexpr FromServer<UChar, UChar, UShort, UChar> kState{kSys, GeneralCmd.MineState};
inline const LeadsAway away{kEnter};
}  // namespace MiningCmd
