#include "ui/widget/horse_lamp.h"

#include <numeric>

#include "core/game_math.h"
#include "ui/xui.h"

static constexpr double kStep = 0.11;  // seconds

HorseLamp::HorseLamp(const Node& parent, std::vector<Node> cells, std::function<void(int)> done, Way way,
                     int steps)
    : cells_(std::move(cells)),
      done_(std::move(done)),
      way_(way),
      steps_(steps ? steps : int(cells_.size())),
      order_(cells_.size()) {
  constexpr float kSize = 94;
  std::iota(order_.begin(), order_.end(), 1);
  light_ =
      parent.Add(XUI::CreateImageViewScale9(0, 0, kSize, kSize, ResPath::GetCommonPanel2("ty_xzhk")), 999);
  light_.SetVisible(false);
}

void HorseLamp::Delete() {
  light_.Remove();
  Object::Delete();
}

void HorseLamp::StartRun(int target, bool at_once) {
  light_.SetVisible(true);
  target_ = target;
  step_ = 0;
  if (at_once) return Arrive();
  if (!timer_) timer_ = AddRunQuest(ON(Step), kStep);
  Step();
}

void HorseLamp::Stop() {
  light_.SetVisible(false);
  CancelQuest(timer_);
}

void HorseLamp::Arrive() {
  CancelQuest(timer_);
  Light(target_);
  done_(target_);
}

void HorseLamp::Step() {
  const int count = int(cells_.size());
  if (way_ == InOrder ? step_ == count + target_ : step_ > steps_) return Arrive();
  if (way_ == InOrder) return Light(step_++ % count + 1);
  // None comes again before most others have had their turn.
  const int last = count - step_++ % std::max(count - 1, 1);
  std::swap(order_[size_t(GameMath::Rand(1, last)) - 1], order_[size_t(last) - 1]);
  Light(order_[size_t(last) - 1]);
}

void HorseLamp::Light(int cell) {
  if (cell >= 1 && size_t(cell) <= cells_.size()) light_.SetPosition(cells_[size_t(cell) - 1].GetPosition());
}
