#pragma once
#include "core/port.h"

struct Series;

namespace ExchangeApi {
// The item is on the table of an open trade, and can't be used, sold or melted.
inline Port<bool(const Series& series)> IsOffered{"ExchangeData.IsOffered"};
}  // namespace ExchangeApi
