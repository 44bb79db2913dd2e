// What other features ask of wings.
#pragma once
#include "core/port.h"

namespace WingApi {
inline Port<int()> GetCurrBreakTimes{"WingPromoteCC.GetCurrBreakTimes"};
}  // namespace WingApi
