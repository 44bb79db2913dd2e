#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace Fuse {
inline Port<int64_t(const std::shared_ptr<ItemDataWrapper>& item)> GetScore{
    "FuseCC.GetScore"};  // added by fusing and enchanting
// Whether a worn piece can still be fused with the item.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item)> IsMaterial{"FuseCC.IsMaterial"};
}  // namespace Fuse
