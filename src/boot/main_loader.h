// The start-up, from the first frame to the running game: a queue of tasks, others that run beside them, and
// the loader screen.
#pragma once
#include <deque>
#include <vector>

#include "boot/loader_task.h"
#include "boot/loader_view.h"
#include "boot/reconnect_view.h"

class MainLoader : public Object {
  SINGLETON(MainLoader)
  void Delete() override;

  void Start();
  void Update(double elapsed);
  void Stop();

  void PushTask(Own<LoaderTask> task);  // behind the others
  void AddTask(Own<LoaderTask> task);   // runs at once, beside them
  LoaderTask* GetTask() const { return serial_head_; }

  void EnterBackground();
  void EnterForeground();
  void NetStateChanged(int state);

  void OpenView();
  void CloseView();
  LoaderView* GetView() const { return view_; }
  void LoadAgentAdapter();   // of the distribution channel
  void OpenReconnectView();  // only after a restart for a quick reconnect
  void CloseReconnectView();
  static void LookForUpdate();

 private:
  void UpdateSerial(double elapsed);
  void UpdateParallel(double elapsed);

  std::deque<Own<LoaderTask>> serial_list_;
  Own<LoaderTask> serial_head_;
  std::vector<Own<LoaderTask>> parall_list_;
  Own<Object> agent_adapter_;
  Own<LoaderView> view_;
  Own<ReconnectView> reconnect_view_;
};
