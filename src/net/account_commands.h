// The award for following the public account: the welfare window gives it, and quests ask for it.
#pragma once
#include "net/command.h"

namespace AccountCmd {
enum State { Waits, Got = 2 };
inline constexpr FromServer<UChar> kFollowing{ProtocolIDConst::Quest, 28};  // State
}  // namespace AccountCmd
