// What other features ask of recycling.
#pragma once
#include "core/port.h"

class Series;

namespace RecycleApi {
inline Port<void(const std::vector<Series>& items)> SendRecycleReq{"RecycleCC.SendRecycleReq"};
// What melting one of them gives; nothing: it can't be melted.
inline Port<Value(int item_id)> GetAwards{"RecycleCC.GetAwards"};
}  // namespace RecycleApi
