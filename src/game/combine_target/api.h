#pragma once
#include "core/port.h"

class Player;

namespace CombineTarget {
inline Port<int64_t(int day)> GetCount{"CombineTargetCC.GetCount"};  // progress with the goals of that day
inline const Event<> EventInfo{"CombineTargetCC.EventInfo"};         // the progress has changed

int64_t Measure(Player& player, int day);  // GetCount at the local server
}  // namespace CombineTarget
