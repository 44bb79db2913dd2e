/*
 * Lets other features ask whether the day's offers are bought.
 */
#pragma once
#include "core/port.h"

namespace ValueGift {
inline Port<bool()> BuyAllGift{"ValueGiftCC.BuyAllGift"};
}  // namespace ValueGift
