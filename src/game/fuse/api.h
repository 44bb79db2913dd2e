#pragma once
#include "core/port.h"

struct ItemDataWrapper;

namespace Fuse {
inline Port<int64_t(const std::shared_ptr<ItemDataWrapper>& item)> GetScore{
    "FuseCC.GetScore"};  // added by fusing and enchanting
// Whether the worn pieces can still be fused with the item; not with more copies than they take.
inline Port<bool(const std::shared_ptr<ItemDataWrapper>& item)> IsMaterial{"FuseCC.IsMaterial"};
}  // namespace Fuse
