#include "ui/step_pool.h"

#include <algorithm>

#include "core/process.h"
#include "core/runner.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"

MODULE(StepPool);

void StepPool::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 3, "StepPool");
}

bool StepPool::HasTime() { return XCommon::getHighPrecisionTime() - HIGH_TIME_NOW < share_; }

// Building gets a part of the frame's time: more in long frames, so that windows open as fast on slow
// machines.
void StepPool::Update(double, double elapsed) {
  constexpr double kLeast = 0.0035, kMost = 0.05, kPart = 0.21;
  constexpr int kMostInFrame = 20;
  share_ = std::clamp(elapsed * kPart, kLeast, kMost);
  const int most = int(kMostInFrame * share_ / kLeast);
  for (int i = 0; i < most && !step_list_.empty(); ++i) {
    Waiting next = std::move(step_list_.front());
    step_list_.pop_front();
    if (next.object) Guard(next.step);
    if (!HasTime()) return;
  }
}
