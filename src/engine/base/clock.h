// The clock against which frames measure their time budgets.
#pragma once
#include <functional>

namespace XCommon {
double getHighPrecisionTime();  // seconds
}

using HighPrecisionClock = std::function<double()>;
HighPrecisionClock SetHighPrecisionClock(
    HighPrecisionClock clock);  // for tests; returns the old one, none: the real one
