// What other features ask of fusing and enchanting.
#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace Fuse {
inline Port<int64_t(const std::shared_ptr<ItemDataWrapper>& item)> GetScore{
    "FuseCC.GetScore"};  // that both add to the item's own
// Whether a worn piece can still be fused with it.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item)> IsMaterial{"FuseCC.IsMaterial"};
}  // namespace Fuse
