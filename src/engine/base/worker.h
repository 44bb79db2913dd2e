// A thread for work that would hold up a frame: decoding, packing.
#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <queue>
#include <thread>

class Worker {
 public:
  // The work runs on the thread and touches nothing that others do; what it returns is called between frames.
  using Work = std::function<std::function<void()>()>;
  void Do(Work work);
  ~Worker();  // what hasn't begun is dropped

 private:
  void Run();

  std::mutex lock_;
  std::condition_variable wake_;
  std::queue<Work> waiting_;
  bool ends_ = false;
  std::thread thread_;  // since the first work
};
