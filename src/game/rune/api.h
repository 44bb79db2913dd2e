/*
 * Offers one port: a call without arguments that answers a bool.
 */
#pragma once
#include "core/port.h"

namespace RuneBuy {
inline Port<bool()> IsOpen{"RuneBuyCC.IsOpen"};
}  // namespace RuneBuy
