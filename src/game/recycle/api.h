#pragma once
#include "core/port.h"

class Series;

namespace RecycleApi {
inline Port<void(const std::vector<Series>& items)> SendRecycleReq{"RecycleCC.SendRecycleReq"};
// Awards for melting the item; nil: it can't be melted.
inline Port<Value(int item_id)> GetAwards{"RecycleCC.GetAwards"};

// The page for melting god grains keeps its three choices in these settings, and sends them when it closes.
inline Port<int(int index)> GetGodGrainSet{"RecycleSetCC.GetGodGrainVo"};
inline Port<void(int index, int value)> SetGodGrainSet{"RecycleSetCC.SetGodGrainVo"};
inline Port<void()> SendSetting{"RecycleSetCC.SendSetting"};
}  // namespace RecycleApi
