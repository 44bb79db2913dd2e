/*
 * Lets other features ask whether supreme investments are running.
 */
#pragma once
#include "core/port.h"

namespace ZZInvest {
inline Port<bool()> IsIng{"ZZInvestCC.IsIng"};
}  // namespace ZZInvest
