// What other features ask of items and the bag.
#pragma once
#include "core/port.h"

namespace ItemApi {
inline Port<bool(int item_type)> GetIsGodGrain{"ItemData.GetIsGodGrain"};
inline Port<bool(int item_type)> GetIsAncientType{"ItemData.GetIsAncientType"};
inline Port<bool(int item_type)> GetIsSupreme{"ItemData.GetIsSupreme"};
}  // namespace ItemApi
