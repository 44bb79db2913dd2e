// The last start-up task and the owner of the running game: creates all modules, some in each frame, then
// drives the run loop for the rest of the session.
#pragma once
#include "boot/loader_task.h"
#include "boot/modules.h"

class PlayTask : public LoaderTask {
 public:
  enum State { STATE_START = 0, STATE_INIT = 1, STATE_UPDATE = 2, STATE_INIT_FAILD = 3 };

  explicit PlayTask(const ModuleLists& lists = AllModules()) : lists_(lists) {}
  const char* Name() const override { return "player"; }
  void Start() override;
  TaskStatus Update(double elapsed) override;
  void Stop() override;
  void EnterBackground() override;
  void EnterForeground() override;
  void NetStateChanged(int state) override;

  State state = STATE_START;
  int load_total = 0, load_done = 0;

 private:
  void StartGame();
  void StepInit();
  bool CreateSome();  // true once there is nothing left to wait for
  void Create(const std::string& name);
  void LoadSheets();
  void Complete();
  void StopGame();

  const ModuleLists& lists_;
  std::vector<Own<Object>> created_;  // core modules first; null for those without a class
  int load_res_count_ = 0;
  bool finished_ = false;
};
