// What other features ask of purchases of mounts.
#pragma once
#include "core/port.h"

namespace MountPurchase {
inline Port<bool()> IsDone{"MountPurchaseCC.IsDone"};
}  // namespace MountPurchase
