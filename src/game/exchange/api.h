// What other features ask of trades between players.
#pragma once
#include "core/port.h"

struct Series;

namespace ExchangeApi {
// The item is on the table of an open trade: nobody uses it up, sells it or melts it meanwhile.
inline Port<bool(const Series& series)> IsOffered{"ExchangeData.IsOffered"};
}  // namespace ExchangeApi
