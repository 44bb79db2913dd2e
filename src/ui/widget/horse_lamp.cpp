/*
 * Runs a highlight over a set of cells and ends it on a chosen one. StartRun resets the counters
 * and starts a quest that calls Step, which picks the next cell itself or hands over to Race.
 * Arrive ends the run by lighting the target and calling done_. Cells count from 1, while the
 * vectors count from 0.
 */
#include "ui/widget/horse_lamp.h"

#include <numeric>

#include "core/game_math.h"
#include "core/status.h"
#include "ui/xui.h"

static constexpr double kStep = 0.11, kTick = 0.01;  // seconds

HorseLamp::HorseLamp(const Node& parent, std::vector<Node> cells, std::function<void(int)> done, Way way,
                     int steps)
    : cells_(std::move(cells)),
      done_(std::move(done)),
      way_(way),
      pace_(way == Trail       ? 1
            : way == LongTrail ? 2
                               : 0),
      steps_(steps ? steps : int(cells_.size())),
      order_(cells_.size()) {
  constexpr float kSize = 94;
  constexpr int kFull = 255, kFade = 50, kTrail = 3;
  std::iota(order_.begin(), order_.end(), 1);
  for (int i = 0; i < (pace_ ? kTrail : 1); ++i) {
    lights_.push_back(
        parent.Add(XUI::CreateImageViewScale9(0, 0, kSize, kSize, ResPath::GetCommonPanel2("ty_xzhk")), 999));
    lights_.back().SetOpacity(kFull - i * kFade).SetVisible(false);
  }
}

void HorseLamp::Delete() {
  for (const Node& light : lights_) light.Remove();
  Object::Delete();
}

void HorseLamp::StartRun(int target, bool at_once) {
  Stop();
  target_ = target;
  step_ = 0;
  began_ = Status::NowTime;
  pause_ = 0.12;
  next_ = 0;
  if (at_once) return Arrive();
  timer_ = AddRunQuest(ON(Step), pace_ ? kTick : kStep);
  Step();
}

void HorseLamp::Stop() {
  for (const Node& light : lights_) light.SetVisible(false);
  CancelQuest(timer_);
}

void HorseLamp::Arrive() {
  // Stop hides the lights first, so Light passes only hidden states down the trail and a single
  // light remains on the target.
  Stop();
  Light(target_);
  done_(target_);
}

void HorseLamp::Step() {
  const int count = int(cells_.size());
  if (pace_) return Race();
  // InOrder makes a full round and then goes on to the target: with 8 cells and target 5, step 12
  // lights 12 % 8 + 1 = 5 and step 13 arrives.
  if (way_ == InOrder ? step_ == count + target_ : step_ > steps_) return Arrive();
  way_ == InOrder ? Light(step_++ % count + 1) : StepRandomly();
}

// A cell is only repeated after most others were lit.
void HorseLamp::StepRandomly() {
  // With 8 cells, `last` runs from 8 down to 2 and begins again at 8. The cell drawn is swapped to
  // `last`, out of reach for the rest of that round.
  const int count = int(cells_.size()), last = count - step_++ % std::max(count - 1, 1);
  std::swap(order_[size_t(GameMath::Rand(1, last)) - 1], order_[size_t(last) - 1]);
  Light(order_[size_t(last) - 1]);
}

// Counts time instead of steps, so that it takes as long on slow machines.
void HorseLamp::Race() {
  constexpr double kFrame = 1 / 60.;
  const int ticks = int((Status::NowTime - began_) / kFrame);
  if (Status::NowTime < next_) return;
  if (pause_ > 0.01 && ticks < 50 * pace_)
    pause_ -= 0.008 / pace_;
  else if (ticks >= 70 * pace_ && ticks <= 100 * pace_)
    pause_ += 0.03 / pace_;
  next_ = Status::NowTime + pause_;
  const int cell = step_++ % int(cells_.size()) + 1;
  // The pause no longer changes here; the light walks on at its slowest until it comes to the
  // target, so it doesn't jump there.
  if (ticks > 100 * pace_ && cell == target_) return Arrive();
  Light(cell);
}

void HorseLamp::Light(int cell) {
  if (cell < 1 || size_t(cell) > cells_.size()) return;
  // Goes from the back, so that each light takes the place its forerunner had before this step.
  for (size_t i = lights_.size() - 1; i > 0; --i)
    lights_[i].SetPosition(lights_[i - 1].GetPosition()).SetVisible(lights_[i - 1].IsVisible());
  lights_[0].SetPosition(cells_[size_t(cell) - 1].GetPosition()).SetVisible(true);
}
