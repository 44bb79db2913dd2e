/*
 * Lets other features ask whether the day's packs are done.
 */
#pragma once
#include "core/port.h"

namespace DirectPurchase {
inline Port<bool()> IsDone{"DirectPurchaseCC.IsDone"};
}  // namespace DirectPurchase
