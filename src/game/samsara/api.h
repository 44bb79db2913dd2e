// What other features ask of reincarnation.
#pragma once
#include "core/port.h"

namespace SamsaraApi {
inline Port<int()> GetStage{"SamsaraCC.GetStageStar"};  // of the main role; 0 before the first
inline Port<int()> GetLv{"SamsaraCC.GetLv"};
}  // namespace SamsaraApi
