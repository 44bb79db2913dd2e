// What other features ask of blessings.
#pragma once
#include "core/port.h"

namespace Pray {
inline Port<bool()> PrayDone{"PrayCC.PrayDone"};
inline Port<bool()> ShowIcon{"PrayCC.ShowIcon"};
}  // namespace Pray
