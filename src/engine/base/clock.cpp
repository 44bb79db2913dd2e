#include "engine/base/clock.h"

#include <chrono>
#include <limits>
#include <utility>

namespace {
HighPrecisionClock& Clock() {
  static HighPrecisionClock clock;
  return clock;
}
double frame_end = std::numeric_limits<double>::infinity();
}  // namespace

double XCommon::getHighPrecisionTime() {
  if (Clock()) return Clock()();
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

HighPrecisionClock SetHighPrecisionClock(HighPrecisionClock clock) {
  return std::exchange(Clock(), std::move(clock));
}

void StartFrame(double seconds) { frame_end = XCommon::getHighPrecisionTime() + seconds; }

bool HasFrameTime() { return XCommon::getHighPrecisionTime() < frame_end; }
