/*
 * Lets other features ask about three kinds of investment through ports, without including the
 * classes that answer.
 */
#pragma once
#include "core/port.h"

namespace Invest {
inline Port<bool()> IsInvestDone{"InvestCC.IsInvestDone"};
}  // namespace Invest

namespace InvestAgain {
inline Port<bool()> IsAgainOpen{"InvestAgainCC.IsAgainOpen"};
}  // namespace InvestAgain

namespace LevelInvest {
inline Port<bool()> IsShow{"LevelInvestCC.IsShow"};
}  // namespace LevelInvest
