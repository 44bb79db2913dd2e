/*
 * Lets other modules ask whether the packs are done.
 */
#pragma once
#include "core/port.h"

namespace DreamPurchase {
inline Port<bool()> IsDone{"DreamPurchaseCC.IsDone"};
}  // namespace DreamPurchase
