/*
 * Keeps count-downs by number and advances them in Update, for which Init registers this object
 * with Runner. Update first takes the due entries out of the map or copies them, and calls them
 * only after the walk.
 */
#include "core/count_down.h"

#include "core/runner.h"
#include "core/status.h"

MODULE(CountDown);

void CountDown::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 4, "CountDown");
}

int CountDown::AddCountDown(double total, double interval, Call call) {
  if (!call) return 0;
  countdown_list_[++last_] = {0, total, interval, std::move(call), Status::NowTime};
  return last_;
}

void CountDown::Update(double now, double elapsed) {
  std::erase_if(countdown_list_, [](auto& item) { return !item.second.timer_func; });  // the owner is deleted
  std::vector<Entry> calls;  // collected first, as a call may add or remove count-downs
  for (auto it = countdown_list_.begin(); it != countdown_list_.end();) {
    Entry& entry = it->second;
    entry.elapse_time += elapsed;
    if (entry.elapse_time >= entry.total_time) {
      // Cut to the total, so that the last call gets equal values: 3.02 seconds of a total of 3
      // are reported as (3, 3).
      entry.elapse_time = entry.total_time;
      calls.push_back(std::move(entry));
      it = countdown_list_.erase(it);
      continue;
    }
    if (now - entry.last_callback_time >= entry.interval) {
      // The next interval counts from this frame, not from the moment the call was due, so late
      // frames add up.
      entry.last_callback_time = now;
      calls.push_back(entry);
    }
    ++it;
  }
  for (Entry& entry : calls) entry.timer_func(entry.elapse_time, entry.total_time);
}
