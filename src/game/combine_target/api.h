// What other features ask of the goals of a merged server.
#pragma once
#include "core/port.h"

class Player;

namespace CombineTarget {
inline Port<int64_t(int day)> GetCount{
    "CombineTargetCC.GetCount"};  // how far the role is with the goals of that day
inline const Event<> EventInfo{"CombineTargetCC.EventInfo"};  // it has got on

int64_t Measure(Player& player, int day);  // the same at the local server
}  // namespace CombineTarget
