// The clock, and the time that a frame has for work that can wait.
#pragma once
#include <functional>

namespace XCommon {
double getHighPrecisionTime();  // seconds
}

using HighPrecisionClock = std::function<double()>;
// For tests. Null: the real clock. Returns the old one.
HighPrecisionClock SetHighPrecisionClock(HighPrecisionClock clock);

// Work that can wait is spread over frames: it stops when the frame has no time left, and goes on in the next one.
void StartFrame(double seconds);  // for such work
bool HasFrameTime();
