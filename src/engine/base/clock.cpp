#include "engine/base/clock.h"

#include <chrono>
#include <utility>

namespace {
HighPrecisionClock& Clock() {
  static HighPrecisionClock clock;
  return clock;
}
}  // namespace

double XCommon::getHighPrecisionTime() {
  if (Clock()) return Clock()();
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

HighPrecisionClock SetHighPrecisionClock(HighPrecisionClock clock) {
  return std::exchange(Clock(), std::move(clock));
}
