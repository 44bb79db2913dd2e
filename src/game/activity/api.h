// What other features ask of activities.
#pragma once
#include "core/port.h"

namespace Activity {
inline Port<bool(int activity_id)> GetSysActivityIsOpen{"ActivityCC.GetSysActivityIsOpen"};
}  // namespace Activity
