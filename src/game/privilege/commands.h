// Messages of privileges and of the quest for them.
#pragma once
#include "net/command.h"

namespace PrivilegeCmd {
// for each pack of diamonds, whether it was bought
inline constexpr FromServer<Lot<UChar>> kCharged{ProtocolIDConst::Misc, 203};
// bosses killed, steps taken, seconds to the next
inline constexpr FromServer<Char, Char, Int> kQuest{ProtocolIDConst::General, 14};
inline constexpr FromClient<UChar> kStep{ProtocolIDConst::Misc2, 94};
}  // namespace PrivilegeCmd
