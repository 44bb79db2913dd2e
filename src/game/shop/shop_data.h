// How kinds of money look and what they are called; see api.h.
#pragma once
#include <string>

#include "core/value.h"

namespace ShopData {
std::string GetAwardTypeIcon(int award_type, bool bound);
std::string GetMoneyTypeIcon(int money_type, bool bound);
std::string GetAwardTypeName(int award_type);
std::string GetAwardStr(const Value& award, const std::string& format);
}  // namespace ShopData
