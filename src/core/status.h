// The game clock: it stands still during a frame.
#pragma once

struct Status {
  static inline double NowTime = 1;      // seconds since the start
  static inline double ElapseTime = 0;   // of the last frame
  static inline double ServerAhead = 0;  // the server's clock (see core/time_util.h) less NowTime
};
