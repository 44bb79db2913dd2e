// Runs the actions, per-frame updates and repeated steps of nodes.
#pragma once
#include <functional>
#include <vector>

#include "engine/base/handle.h"

class XNode;

// Changes a node over time. The concrete ones are in actions.h.
class XAction : public Counted {
 public:
  virtual void Start(XNode& node) {}
  // Returns what is left of `elapsed` when the action ended in this step, else a negative number.
  virtual float Step(XNode& node, float elapsed) = 0;
};

class Scheduler {
 public:
  void Run(XNode* node, Ref<XAction> action);
  void Stop(XNode* node, XAction* action);                                   // null: all of the node's
  void Every(XNode* node, std::function<void(float)> step, float interval);  // interval 0: each frame
  void StopUpdates(XNode* node);
  void Forget(XNode* node);  // when it is deleted or cleaned up

  // Called each frame. Jobs that a callback starts run from the next frame on; those that it stops aren't
  // called any more.
  void Update(float elapsed);
  bool IsStopped() const { return current_ && !current_->node; }  // of the action whose Step runs
  size_t Count() const { return jobs_.size() + arrivals_.size(); }

 private:
  struct Job {
    XNode* node = nullptr;  // null: stopped
    Ref<XAction> action;
    std::function<void(float)> step;
    float interval = 0, waited = 0;
    bool started = false;
  };
  template <class F>
  void End(F matches);
  std::vector<Job> jobs_, arrivals_;
  const Job* current_ = nullptr;
};
