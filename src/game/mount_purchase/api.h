/*
 * Lets other features call `MountPurchaseCC.IsDone` without including its class.
 */
#pragma once
#include "core/port.h"

namespace MountPurchase {
inline Port<bool()> IsDone{"MountPurchaseCC.IsDone"};
}  // namespace MountPurchase
