#pragma once
#include "core/port.h"

namespace Drop {
inline Port<bool()> canFlyDrop{"DropCC.canFlyDrop"};  // drops may fly into the bag
inline Port<void(int64_t obj_id, bool flies)> SendPickup{"DropCC.SendPickup"};
inline Port<void(int item_id)> MoveToPickItem{"SceneDrops.MoveToPickItem"};  // to the first drop of that item
inline Port<void()> InitText{"FallItemTextMgr.InitText"};  // makes the labels that drops share
}  // namespace Drop
