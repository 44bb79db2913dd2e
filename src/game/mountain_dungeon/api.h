#pragma once
#include "core/port.h"

namespace MountainDungeon {
inline Port<int()> GetPassBossCount{"MountainDungeonCC.GetPassBossCount"};  // bosses that the role has beaten
}  // namespace MountainDungeon
