/*
 * Lets other features ask LimitInvestCC for IsIng through a port.
 */
#pragma once
#include "core/port.h"

namespace LimitInvest {
inline Port<bool()> IsIng{"LimitInvestCC.IsIng"};
}  // namespace LimitInvest
