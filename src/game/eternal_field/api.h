// What other features ask of the eternal field.
#pragma once
#include "core/port.h"

namespace EternalField {
inline Port<bool()> CheckInScene{"EternalFieldCC.CheckInScene"};  // the role is in one of its layers
// Of its bosses: what calling one back costs, {count} diamonds, how often that is still allowed today, and in
// how many seconds it comes by itself.
inline Port<Value()> GetReviveConsume{"EternalFieldCC.GetReviveConsume"};
inline Port<int()> GetReviveTimes{"EternalFieldCC.GetReviveTimes"};
inline Port<double(int boss_id)> GetBossTimeByBossId{"EternalFieldCC.GetBossTimeByBossId"};
inline Port<void(int boss_id)> SendReviveBoss{"EternalFieldCC.SendReviveBoss"};
}  // namespace EternalField
