// Timers on the game clock: once after a delay, some times, or for ever.
#pragma once
#include <vector>

#include "core/object.h"

class TimerQuest : public Object {
  SINGLETON(TimerQuest)
  void Init() override;

  // The number of a timer is never used again, so an old one may be cancelled without harm.
  int AddDelayTimer(Fn<void()> call, double delay) { return AddTimesTimer(std::move(call), delay, 1); }
  int AddTimesTimer(Fn<void()> call, double interval, int times);
  int AddRunQuest(Fn<void()> call, double interval) {
    return AddTimesTimer(std::move(call), interval, 999999999);
  }
  void CancelQuest(int quest);
  // Calls it at once, if it is still registered. A timer stays registered until the frame after its last call, so a callback that doesn't
  // set the number to 0 may be called once more.
  void EndQuest(int quest);

  void Update(double now, double elapsed);
  size_t Count() const { return quest_list_.size(); }

 private:
  struct Quest {
    int number;
    Fn<void()> call;
    double interval, due;
    int left;
  };
  Quest* Find(int quest);
  std::vector<Quest> quest_list_;  // sorted by number
  std::vector<int> due_;
  int last_ = 0;
};

inline Single<TimerQuest>& GlobalTimerQuest = TimerQuest::Instance;
