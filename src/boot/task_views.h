// How the loader screen shows each of the start-up tasks.
#pragma once
#include <memory>

class LoaderView;
class LoaderTask;

class TaskView {
 public:
  virtual ~TaskView() = default;
  virtual void Update() = 0;
  virtual void Stop() = 0;
};

// None for a task that has nothing to show.
std::unique_ptr<TaskView> MakeTaskView(LoaderTask* task, LoaderView& screen);
