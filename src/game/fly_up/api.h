/*
 * Ports through which other modules get answers from FlyUpCC without including its header.
 */
#pragma once
#include "core/port.h"

namespace FlyUp {
inline Port<int()> GetLv{"FlyUpCC.GetLv"};
inline Port<int(int item_id)> GetSlotById{"FlyUpCC.GetSlotById"};
inline Port<std::string(int slot, int stage, int sex)> GetStageName{"FlyUpCC.GetStageName"};
}  // namespace FlyUp
