// The start-up task that makes the distribution channel's adapter, and reads the texts and the global tables,
// some in each frame. All other tables are read on first use.
#pragma once
#include "boot/loader_task.h"

class LoadScript : public LoaderTask {
 public:
  const char* Name() const override { return "load_script"; }
  void Start() override;
  TaskStatus Update(double elapsed) override;
  void Stop() override;

  TaskStatus task_status = TASK_STATUS_NONE;
  int load_total = 0, load_done = 0;

 private:
  std::vector<std::string> script_list_;
};
