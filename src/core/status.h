// The game clock, as of the current pass of the run loop.
#pragma once

struct Status {
  static inline double NowTime = 0;      // seconds
  static inline double ElapseTime = 0;   // of the last frame
  static inline double ServerAhead = 0;  // the server's clock (see core/time_util.h) less NowTime
};
