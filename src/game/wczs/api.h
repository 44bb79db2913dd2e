/*
 * Declares the boolean port WCZSCC.IsOpen for callers outside that module.
 */
#pragma once
#include "core/port.h"

namespace WCZS {
inline Port<bool()> IsOpen{"WCZSCC.IsOpen"};
}  // namespace WCZS
