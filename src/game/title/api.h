#pragma once
#include "core/port.h"

namespace TitleApi {
inline Port<Value(int title_id)> GetCfgById{"TitleCC.GetCfgById"};  // nil: no such title
// The role has the title that this item activates, or the item itself.
inline Port<bool(int item_id)> IsHaveTitleByItemId{"TitleCC.IsHaveTitleByItemId"};
}  // namespace TitleApi
