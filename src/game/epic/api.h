/*
 * Lets other code ask for the soul's stage without including EpicCC.
 */
#pragma once
#include "core/port.h"

namespace Epic {
inline Port<int()> GetSoulStage{"EpicCC.GetSoulStage"};
}  // namespace Epic
