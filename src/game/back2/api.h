// The second event for returning players.
#pragma once
#include "core/port.h"

namespace Back2Level {
inline Port<bool()> IsOldPlayer{"Back2LevelCC.IsOldPlayer"};
inline Port<bool()> IsDone{"Back2LevelCC.IsDone"};
}  // namespace Back2Level

namespace Back2BigGift {
inline Port<bool()> IsDone{"Back2BigGiftCC.IsDone"};
inline Port<bool()> IsDuration{"Back2BigGiftCC.IsDuration"};
}  // namespace Back2BigGift

namespace Back2Vip {
inline Port<bool()> IsDone{"Back2VipCC.IsDone"};
}  // namespace Back2Vip

namespace Back2Charge {
inline Port<bool()> IsDone{"Back2ChargeCC.IsDone"};
}  // namespace Back2Charge
