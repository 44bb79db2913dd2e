// What other features ask of dungeons.
#pragma once
#include "core/port.h"

namespace Dungeon {
// The tab with which the dungeons of materials open.
inline Port<void(int item_id)> SetIndexById{"DungeonCtrl.SetIndexById"};  // the one that gives the item
inline Port<void(int index)> SetIndex{"DungeonCtrl.SetIndex"};
}  // namespace Dungeon
