#include "ui/step_pool.h"

#include "core/process.h"
#include "core/runner.h"
#include "engine/base/clock.h"
#include "engine/base/guard.h"

MODULE(StepPool);

void StepPool::Init() {
  Object::Init();
  Runner::Instance->AddRunObj(this, 3, "StepPool");
}

bool StepPool::HasTime() {
  constexpr double kShare = 0.0035;  // seconds of a frame
  return XCommon::getHighPrecisionTime() - HIGH_TIME_NOW < kShare;
}

void StepPool::Update(double, double) {
  constexpr int kMostInFrame = 20;
  for (int i = 0; i < kMostInFrame && !step_list_.empty(); ++i) {
    Waiting next = std::move(step_list_.front());
    step_list_.pop_front();
    if (next.object) Guard(next.step);
    if (!HasTime()) return;
  }
}
