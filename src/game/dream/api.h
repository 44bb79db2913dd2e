#pragma once
#include "core/port.h"

namespace Dream {
inline Port<int()> wheel2ShowID{"DreamWheelCC.wheel2ShowID"};  // 0: the second wheel is hidden
// Buys `count` times row `index` of DmStoreConfig.
inline Port<void(int index, int64_t count)> SendExchange{"DreamCC.SendExchange"};
inline Port<double()> GetDreamActTime{"DreamCC.GetDreamActTime"};  // seconds left of the hunt; below 0: none
inline const Event<> EventDreamToday{"DreamCC.EventDreamToday"};   // the number of today's draws was received
}  // namespace Dream
