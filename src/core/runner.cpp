/*
 * Sets the game clock for the frame, then steps the registered objects by priority and, within one
 * priority, in the order they were added.
 */
#include "core/runner.h"

#include "core/status.h"

MODULE(Runner);

void Runner::Init() {
  Object::Init();
  // ResetGlobals puts NowTime back, but not these two.
  Status::ElapseTime = Status::ServerAhead = 0;
}

Runner::RunObj* Runner::Find(const Tracked* object) {
  for (auto& list : priority_run_obj_list_)
    for (RunObj& entry : list)
      if (entry.object == object) return &entry;
  return nullptr;
}

bool Runner::Add(const Tracked* object, int priority, const char* name, Step step) {
  if (priority < 1 || priority > 16) throw ScriptError("a run object's priority is 1 to 16");
  if (Find(object)) return false;
  priority_run_obj_list_[priority].push_back({object, name, std::move(step)});
  return true;
}

void Runner::Update(double now, double elapsed) {
  Status::NowTime = now;
  Status::ElapseTime = elapsed;
  for (auto& list : priority_run_obj_list_) {
    // Done before the loop, as erasing inside it would shift the indexes.
    std::erase_if(list, [](const RunObj& entry) { return !entry.object; });
    const size_t count = list.size();  // objects that are added during the loop run from the next frame on
    for (size_t i = 0; i < count; ++i) {
      // An earlier step of this frame may have deleted the object.
      if (!list[i].object) continue;
      Step step = list[i].step;  // the call may reallocate the list
      Guard(step, now, elapsed);
    }
  }
}
