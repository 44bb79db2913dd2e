/*
 * Do puts a job in a queue and wakes a thread; Run, the loop of these threads, takes one job at a
 * time, does its work and posts its `done` to the engine.
 */
#include "engine/base/worker.h"

#include "engine/base/guard.h"
#include "engine/engine.h"

void Worker::Do(std::function<void()> work, std::function<void()> done) {
  for (std::thread& thread : threads_)
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
  std::lock_guard guard(lock_);
  waiting_.push({std::move(work), std::move(done)});
  wake_.notify_one();
}

Worker::~Worker() {
  {
    std::lock_guard guard(lock_);
    ends_ = true;
    wake_.notify_all();
  }
  for (std::thread& thread : threads_)
    if (thread.joinable()) thread.join();
}

void Worker::Run() {
  for (;;) {
    std::unique_lock guard(lock_);
    wake_.wait(guard, [this] { return ends_ || !waiting_.empty(); });
    if (ends_) return;
    Job job = std::move(waiting_.front());
    waiting_.pop();
    // The work runs without the lock, or Do would block its caller until the work is finished.
    guard.unlock();
    try {
      job.work();
    } catch (const std::exception& error) {  // ReportError isn't thread-safe
      Engine::Instance->Post([message = std::string(error.what())] { ReportError(message); });
    }
    Engine::Instance->Post(std::move(job.done));
  }
}
