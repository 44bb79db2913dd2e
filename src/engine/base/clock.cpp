/*
 * Reads the time from a replaceable clock or the system's, and measures against it the end of the
 * current frame.
 */
#include "engine/base/clock.h"

#include <ctime>
#include <limits>
#include <utility>

namespace {
HighPrecisionClock& Clock() {
  static HighPrecisionClock clock;
  return clock;
}
// Until the first StartFrame, work that can wait is never held back.
double frame_end = std::numeric_limits<double>::infinity();
}  // namespace

double XCommon::getHighPrecisionTime() {
  if (Clock()) return Clock()();
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);  // unlike others, it goes on while the device sleeps
  return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

HighPrecisionClock SetHighPrecisionClock(HighPrecisionClock clock) {
  return std::exchange(Clock(), std::move(clock));
}

void StartFrame(double seconds) { frame_end = XCommon::getHighPrecisionTime() + seconds; }

bool HasFrameTime() { return XCommon::getHighPrecisionTime() < frame_end; }
