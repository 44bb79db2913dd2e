// What other features ask of fusing and enchanting.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace Fuse {
inline Port<int64_t(const std::shared_ptr<ItemDataWrapper>& item)> GetScore{
    "FuseCC.GetScore"};  // that both add to the item's own
}  // namespace Fuse
