// What other features ask of the events of a new server.
#pragma once
#include "core/port.h"

namespace OpenServer {
inline Port<bool()> BuyAllGift{"OpenServerCC.BuyAllGift"};
inline Port<bool()> BuyAllFashion{"OSFashionCC.BuyAllFashion"};
inline Port<bool()> BuyAllRingGift{"OSRingGiftCC.BuyAllGift"};
inline Port<bool()> IsDiscountDone{"OSDiscountCC.IsDone"};
}  // namespace OpenServer
