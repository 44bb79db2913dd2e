/*
 * Lets other features call `MysticalPurchaseCC.isAllReceive` without including its class.
 */
#pragma once
#include "core/port.h"

namespace MysticalPurchase {
inline Port<bool()> isAllReceive{"MysticalPurchaseCC.isAllReceive"};
}  // namespace MysticalPurchase
