// What other features ask of the shop.
#pragma once
#include "core/port.h"

namespace ShopApi {
inline Port<std::string(int award_type)> GetAwardTypeName{"ShopData.GetAwardTypeName"};  // "": it has none
}  // namespace ShopApi
