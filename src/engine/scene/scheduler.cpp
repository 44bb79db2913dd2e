/*
 * Runs each node's jobs once a frame: actions until they end, steps per frame or at intervals. New
 * jobs wait in arrivals_ until the next Update, and stopping one only clears its node, so
 * callbacks can start and stop jobs while jobs_ is walked. Update erases the stopped ones last.
 */
#include "engine/scene/scheduler.h"

#include "engine/base/guard.h"
#include "engine/scene/node.h"

template <class F>
void Scheduler::End(F matches) {
  for (auto* list : {&jobs_, &arrivals_})
    for (Job& job : *list)
      if (job.node && matches(job)) job.node = nullptr;
}

void Scheduler::Run(XNode* node, Ref<XAction> action) {
  if (action) arrivals_.push_back({node, std::move(action)});
}

void Scheduler::Every(XNode* node, std::function<void(float)> step, float interval) {
  // A new step replaces the node's old one of the same kind, per-frame or timed, even if the
  // intervals differ.
  End([&](Job& job) { return job.node == node && job.step && (job.interval == 0) == (interval == 0); });
  arrivals_.push_back({node, nullptr, std::move(step), interval});
}

void Scheduler::Stop(XNode* node, XAction* action) {
  End([&](Job& job) { return job.node == node && job.action && (!action || job.action == action); });
}

void Scheduler::StopUpdates(XNode* node) {
  End([&](Job& job) { return job.node == node && job.step; });
}

void Scheduler::Forget(XNode* node) {
  End([&](Job& job) { return job.node == node; });
}

void Scheduler::Update(float elapsed) {
  for (Job& job : arrivals_)
    if (job.node) jobs_.push_back(std::move(job));
  arrivals_.clear();
  for (size_t i = 0; i < jobs_.size(); ++i) {
    Job& job = jobs_[i];  // stays in place: new jobs wait in arrivals_
    current_ = &job;
    if (!job.node) continue;
    Ref<XNode> node = job.node;  // a callback may remove its own node
    if (job.action) {
      Ref<XAction> action = job.action;
      // Stays true if Start or Step throws, so a failing action is dropped.
      bool ended = true;
      Guard([&] {
        if (!job.started) action->Start(*node);
        job.started = true;
        ended = action->Step(*node, elapsed) >= 0;
      });
      if (ended) job.node = nullptr;
    } else if (job.interval == 0) {
      Guard(job.step, elapsed);
    } else if ((job.waited += elapsed) >= job.interval) {
      // Keeps the remainder: with interval 0.5 and frames of 0.3, the second frame calls it and
      // leaves 0.1.
      job.waited -= job.interval;
      Guard(job.step, job.interval);
    }
  }
  current_ = nullptr;
  std::erase_if(jobs_, [](const Job& job) { return !job.node; });
}
