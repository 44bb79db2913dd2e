// Spreads work over frames: what waits here gets its Step in turn, some in each frame. Entries of lists are
// built and redrawn so.
#pragma once
#include <deque>

#include "core/object.h"

class StepPool : public Object {
  SINGLETON(StepPool)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Refused;
  void Init() override;

  // An object with a Step(). It may be added again from within its step; one that ends is forgotten.
  template <class T>
  void AddStep(T* object) {
    step_list_.push_back({object, [object] { object->Step(); }});
  }

  // False when the frame has taken as long as building may: what comes next waits, and what has begun still ends in time.
  static bool HasTime();
  void Update(double now, double elapsed);

 private:
  struct Waiting {
    Weak<Object> object;
    std::function<void()> step;
  };
  std::deque<Waiting> step_list_;
  static inline double share_ = 0;  // seconds of this frame
};
