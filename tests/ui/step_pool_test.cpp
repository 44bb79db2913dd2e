/*
 * Counts the steps that the pool takes in each call of Update, on a clock moved by hand, to show
 * how it spreads work.
 */
#include "ui/step_pool.h"

#include "engine/base/clock.h"
#include "tests/game.h"

namespace {

TEST(StepPool, SpreadsWorkOverFrames) {
  struct Worker : Object {
    int* steps = nullptr;
    void Step() { ++*steps; }
  };
  Game g;
  double clock = 1;
  auto old_clock = SetHighPrecisionClock([&] { return clock; });
  StartFrame(0.0035);
  int steps = 0;
  std::vector<Own<Worker>> workers;
  StepPool& pool = *StepPool::Instance;
  auto add = [&](int count) {
    while (count-- > 0) {
      workers.push_back(New<Worker>());
      workers.back()->steps = &steps;
      pool.AddStep(workers.back().get());
    }
  };
  add(27);
  workers[0] = nullptr;  // has ended
  pool.Update(0, 0);
  // 26 workers live, so 7 are left to the next call.
  EXPECT_EQ(steps, 19);
  pool.Update(0, 0);
  EXPECT_EQ(steps, 26);
  add(3);
  clock += 0.01;  // the frame has no time left
  pool.Update(0, 0);
  // One step is done even so, and late frames can't stall the pool.
  EXPECT_EQ(steps, 27);
  SetHighPrecisionClock(old_clock);
}

}  // namespace
