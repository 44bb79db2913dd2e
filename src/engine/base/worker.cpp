#include "engine/base/worker.h"

#include "engine/engine.h"

void Worker::Do(Work work) {
  for (std::thread& thread : threads_)
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
  std::lock_guard guard(lock_);
  waiting_.push(std::move(work));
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
    Work work = std::move(waiting_.front());
    waiting_.pop();
    guard.unlock();
    Engine::Instance->Post(work());
  }
}
