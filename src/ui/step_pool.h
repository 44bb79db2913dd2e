// Spreads work over frames: calls Step of the queued objects, some in each frame. Lists build and redraw
// their entries with it.
#pragma once
#include <deque>

#include "core/object.h"

class StepPool : public Object {
  SINGLETON(StepPool)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  // An object with a Step(), which may add itself again. Deleted objects are skipped.
  template <class T>
  void AddStep(T* object) {
    step_list_.push_back({object, [object] { object->Step(); }});
  }

  void Update(double now, double elapsed);

 private:
  struct Waiting {
    Weak<Object> object;
    std::function<void()> step;
  };
  std::deque<Waiting> step_list_;
};
