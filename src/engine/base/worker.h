// Threads for work that would hold up a frame: decoding, painting.
#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <queue>
#include <thread>
#include <vector>

class Worker {
 public:
  explicit Worker(int threads = 1) : threads_(size_t(threads)) {}
  // The work runs on a thread and touches nothing that others do; what it returns is called between frames.
  using Work = std::function<std::function<void()>()>;
  void Do(Work work);
  ~Worker();  // what hasn't begun is dropped

 private:
  void Run();

  std::mutex lock_;
  std::condition_variable wake_;
  std::queue<Work> waiting_;
  bool ends_ = false;
  std::vector<std::thread> threads_;  // since the first work
};
