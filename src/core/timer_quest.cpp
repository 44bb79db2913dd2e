/*
 * Keeps timers in a vector and calls the due ones on each Update. Numbers only grow and new timers
 * go to the end, so the vector stays sorted for the binary search in Find.
 */
#include "core/timer_quest.h"

#include "core/runner.h"
#include "core/status.h"

MODULE(TimerQuest);

void TimerQuest::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 10, "TimerQuest");
}

int TimerQuest::AddTimesTimer(Fn<void()> call, double interval, int times) {
  quest_list_.push_back({++last_, std::move(call), interval, Status::NowTime + interval, times});
  return last_;
}

TimerQuest::Quest* TimerQuest::Find(int quest) {
  auto found = std::lower_bound(quest_list_.begin(), quest_list_.end(), quest,
                                [](const Quest& a, int number) { return a.number < number; });
  return found != quest_list_.end() && found->number == quest ? &*found : nullptr;
}

void TimerQuest::CancelQuest(int quest) {
  if (Quest* found = Find(quest)) quest_list_.erase(quest_list_.begin() + (found - quest_list_.data()));
}

void TimerQuest::EndQuest(int quest) {
  Quest* found = Find(quest);
  if (!found) return;
  // Copied first, because CancelQuest destroys the entry that `found` points to.
  Fn<void()> call = found->call;
  CancelQuest(quest);
  call();
}

void TimerQuest::Update(double now, double) {
  std::erase_if(quest_list_, [](const Quest& quest) { return quest.left <= 0 || !quest.call; });
  // Numbers are collected before anything is called, then looked up again one by one: a callback
  // may add timers, which can move the vector, or cancel one that is still waiting.
  std::vector<int> due = std::exchange(due_, {});
  for (Quest& quest : quest_list_) {
    if (quest.due > now) continue;
    quest.due += quest.interval;  // a timer that fell behind is called once a pass until it has caught up
    --quest.left;
    due.push_back(quest.number);
  }
  for (int number : due)
    if (Quest* quest = Find(number)) Fn<void()>(quest->call)();
  due.clear();
  due_ = std::move(due);  // keeps its memory for the next pass
}
