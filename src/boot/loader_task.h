// A step of the start-up. One runs at a time; each queues the next.
#pragma once
#include "core/object.h"

enum TaskStatus {
  TASK_STATUS_NONE = 0,  // not started
  TASK_STATUS_EXIT = 1,  // ended by a failure
  TASK_STATUS_FINE = 2,  // goes on
  TASK_STATUS_DONE = 3,
};

class LoaderTask : public Object {
 public:
  virtual const char* Name() const = 0;
  virtual void Start() {}
  virtual TaskStatus Update(double elapsed) = 0;
  virtual void Stop() {}
  virtual void EnterBackground() {}
  virtual void EnterForeground() {}
  virtual void NetStateChanged(int state) {}  // 0 none, 1 mobile, 2 and more wifi
};
