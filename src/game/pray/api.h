/*
 * Lets callers ask through a port whether the blessings are done.
 */
#pragma once
#include "core/port.h"

namespace Pray {
inline Port<bool()> PrayDone{"PrayCC.PrayDone"};
}  // namespace Pray
