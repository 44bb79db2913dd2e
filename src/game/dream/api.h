// What other features ask of dream treasures.
#pragma once
#include "core/port.h"

namespace Dream {
inline Port<int()> wheel2ShowID{"DreamWheelCC.wheel2ShowID"};  // 0: the second wheel is hidden
// So many of a row of its exchange, by the row's index.
inline Port<void(int index, int64_t count)> SendExchange{"DreamCC.SendExchange"};
inline Port<double()> GetDreamActTime{
    "DreamCC.GetDreamActTime"};  // seconds that the hunt still lasts; below 0: none
inline const Event<> EventDreamToday{"DreamCC.EventDreamToday"};  // the player has drawn today
}  // namespace Dream
