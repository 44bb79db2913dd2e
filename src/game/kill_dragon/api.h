#pragma once
#include "core/port.h"

namespace KillDragon {
inline Port<int(int item_id, int level)> GetDragonIcon{"KillDragonCC.GetDragonIcon"};  // 0: the item's own
inline Port<int(int slot)> GetFlag{"KillDragonCC.GetFlag"};  // level of the worn piece
}  // namespace KillDragon
