// Count-downs: call a function at an interval, and a last time at the end.
#pragma once
#include <map>

#include "core/object.h"

class CountDown : public Object {
  SINGLETON(CountDown)
  void Init() override;

  using Call = Fn<void(double elapsed, double total)>;
  int AddCountDown(double total, double interval, Call call);  // 0 without a call
  // A call that is due in the same frame still comes.
  void RemoveCountDown(int count_down) { countdown_list_.erase(count_down); }

  void Update(double now, double elapsed);

 private:
  struct Entry {
    double elapse_time = 0, total_time, interval;
    Call timer_func;
    double last_callback_time;
  };
  std::map<int, Entry> countdown_list_;
  int last_ = 0;
};
