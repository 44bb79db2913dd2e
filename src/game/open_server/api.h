#pragma once
#include "core/port.h"

namespace OpenServer {
inline Port<bool()> BuyAllGift{"OpenServerCC.BuyAllGift"};
inline Port<int(int gift)> GetGiftState{"OpenServerCC.GetGiftState"};  // how many of its steps are bought
inline const Event<> EventGift{"OpenServerCC.EventGift"};              // GetGiftState has changed
inline Port<bool()> BuyAllFashion{"OSFashionCC.BuyAllFashion"};
inline Port<bool()> BuyAllRingGift{"OSRingGiftCC.BuyAllGift"};
inline Port<bool()> IsDiscountDone{"OSDiscountCC.IsDone"};
inline Port<bool()> IsOpenSC{"OpenServerCC.IsOpenSC"};
inline Port<bool()> IsCloseWhite{"OpenServerCC.IsCloseWhite"};
inline Port<bool()> IsOpenConsume{"OpenServerCC.IsOpenConsume"};
}  // namespace OpenServer

namespace OSBox {
inline Port<Value()> GetOpenConsume{"OSBoxCC.GetOpenConsume"};  // price of the next box; nil after the last
}

namespace OSWanted {
inline Port<bool()> HasGetAll{"OSWantedCC.HasGetAll"};
}  // namespace OSWanted

namespace OSSuccession {
inline Port<bool()> IsOpen{"OSSuccessionCC.IsOpen"};
}  // namespace OSSuccession
