#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace SamsaraApi {
inline Port<int()> GetStage{"SamsaraCC.GetStageStar"};  // of the main role; 0 before the first
inline Port<int()> GetLv{"SamsaraCC.GetLv"};
inline Port<int(int suit, int stage)> GetAnim{"SamsaraCC.GetAnim"};    // number of the item's effect; 0: none
inline Port<int(int grade)> GetReachCount{"SamsaraCC.GetReachCount"};  // worn pieces of that grade or better
// Additional awards for melting a piece with stars.
inline Port<Value(int suit, int stage, int stars)> GetSmeltAward{"SamsaraCC.GetSmeltAward"};
inline Port<std::shared_ptr<ItemDataWrapper>(int slot)> GetWorn{"SamsaraCC.GetVo"};  // slots from 1 to 6
}  // namespace SamsaraApi
