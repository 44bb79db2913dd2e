/*
 * Turns the arrow to a cell's angle; the end of the turn and an early Stop both lead through Stop,
 * so done_ runs once per turn.
 */
#include "ui/wheel/wheel.h"

#include <cmath>

#include "core/global_func.h"

Wheel::Wheel(const Node& arrow, int cells, std::function<void()> done)
    : arrow_(arrow), cells_(cells), done_(std::move(done)) {}

void Wheel::Spin(int cell, bool at_once) {
  const XNode* arrow = arrow_.As();
  // Cell 4 of 10 is at 3 * 360 / 10 = 108 degrees.
  target_ = float(cell - 1) * 360 / float(cells_);
  is_turning_ = true;
  if (at_once || !arrow) return Stop();
  const float now = std::fmod(arrow->getRotation(), 360.f);
  arrow_.StopAllActions().SetRotation(now).RunAction(
      Sequence({GlobalFunc::GetRotateAction(now, target_), Call(Tie([this] { Stop(); }))}));
}

void Wheel::Stop() {
  // Cleared before done_, which may start another Spin.
  if (!std::exchange(is_turning_, false)) return;
  arrow_.StopAllActions().SetRotation(target_);
  done_();
}
