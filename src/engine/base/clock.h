// The clock against which frames measure their time budgets.
#pragma once
#include <functional>

namespace XCommon {
double getHighPrecisionTime();  // seconds
}

using HighPrecisionClock = std::function<double()>;
// For tests. Null: the real clock. Returns the old one.
HighPrecisionClock SetHighPrecisionClock(HighPrecisionClock clock);
