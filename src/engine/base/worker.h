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
  // The work runs on a thread and touches nothing that others do. `done` is called between frames, also when
  // the work has thrown an error, which is reported.
  void Do(std::function<void()> work, std::function<void()> done);
  ~Worker();  // what hasn't begun is dropped

 private:
  struct Job {
    std::function<void()> work, done;
  };
  void Run();

  std::mutex lock_;
  std::condition_variable wake_;
  std::queue<Job> waiting_;
  bool ends_ = false;
  std::vector<std::thread> threads_;  // since the first work
};
