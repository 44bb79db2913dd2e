/*
 * Runs queued steps, oldest first, until the frame's quota, its time or the queue is used up.
 */
#include "ui/step_pool.h"

#include <algorithm>

#include "core/runner.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"

MODULE(StepPool);

void StepPool::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 3, "StepPool");
}

void StepPool::Update(double, double elapsed) {
  constexpr double kMostPerSecond = 1200, kLeast = 20, kMost = 280;
  // Elapsed 0.01 s gives 20, 0.1 s gives 120, 1 s gives 280.
  const int most = int(std::clamp(elapsed * kMostPerSecond, kLeast, kMost));
  for (int i = 0; i < most && !step_list_.empty(); ++i) {
    Waiting next = std::move(step_list_.front());
    step_list_.pop_front();
    if (next.object) Guard(next.step);
    if (!HasFrameTime()) return;
  }
}
