// What other features ask of the VIP levels.
#pragma once
#include "core/port.h"

namespace VipApi {
inline Port<int()> GetAddBagGrid{"VipCC.GetAddBagGrid"};             // cells of the bag beside the usual ones
inline Port<bool(int kind)> HasFinishedQuest{"Vip2CC.GetHasQuest"};  // of those that lead to the next level
inline Port<bool()> GetBuyAllDone{"VipCC.GetBuyAllDone"};            // nothing is left to buy
// It may use up such items by itself, when the bag fills.
inline Port<bool()> CanAutoUseExpItem{"Vip2CC.CanAutoUseExpItem"},
    CanAutoUseExpAndYB{"Vip2CC.CanAutoUseExpAndYB"};
}  // namespace VipApi
