// The run loop: calls all run objects in each frame, in the order of 16 priorities.
#pragma once
#include <array>
#include <vector>

#include "core/object.h"

class Runner : public Object {
  SINGLETON(Runner)
  static constexpr SecondInstance kSecondInstance = SecondInstance::Error;

  void Init() override;
  void Update(double now, double elapsed);

  // A run object has Update(now, elapsed). Priorities are 1 (first) to 16; false if it is registered already. Deleted objects are removed
  // automatically.
  template <class T>
  bool AddRunObj(T* object, int priority = 16, const char* name = "") {
    return Add(object, priority, name,
               [object](double now, double elapsed) { object->Update(now, elapsed); });
  }

 private:
  using Step = std::function<void(double, double)>;
  struct RunObj {
    Weak<Tracked> object;
    const char* name;
    Step step;
  };
  RunObj* Find(const Tracked* object);
  bool Add(const Tracked* object, int priority, const char* name, Step step);

  std::array<std::vector<RunObj>, 17> priority_run_obj_list_;
};
