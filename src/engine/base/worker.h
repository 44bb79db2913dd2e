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
  // `work` runs on another thread and must not share data. `done` is called between frames, also if `work`
  // has thrown an exception, which is reported.
  void Do(std::function<void()> work, std::function<void()> done);
  ~Worker();  // drops waiting jobs

 private:
  struct Job {
    std::function<void()> work, done;
  };
  void Run();

  std::mutex lock_;
  std::condition_variable wake_;
  std::queue<Job> waiting_;
  bool ends_ = false;
  std::vector<std::thread> threads_;  // started by the first job
};
