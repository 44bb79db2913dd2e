// What other features ask of recycling.
#pragma once
#include "core/port.h"

class Series;

namespace RecycleApi {
inline Port<void(const std::vector<Series>& items)> SendRecycleReq{"RecycleCC.SendRecycleReq"};
// What melting one of them gives; nothing: it can't be melted.
inline Port<Value(int item_id)> GetAwards{"RecycleCC.GetAwards"};

// The three choices of the page that melts god grains are kept with the settings here, and sent when it closes.
inline Port<int(int index)> GetGodGrainSet{"RecycleSetCC.GetGodGrainVo"};
inline Port<void(int index, int value)> SetGodGrainSet{"RecycleSetCC.SetGodGrainVo"};
inline Port<void()> SendSetting{"RecycleSetCC.SendSetting"};
}  // namespace RecycleApi
