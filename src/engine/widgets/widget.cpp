/*
 * Turns the touches of a widget into its pressed state, its touch listener's calls and its clicks,
 * in that order. SetPressed drops repeats, so OnPressed runs only on a change.
 */
#include "engine/widgets/widget.h"

#include "engine/base/guard.h"

namespace {
constexpr float kPressedScale = 1.05f;
}  // namespace

void XWidget::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  if (!enabled) SetPressed(false);
  OnEnabled();
}

void XWidget::SetPressed(bool pressed) {
  if (pressed_ == pressed) return;
  pressed_ = pressed;
  OnPressed(pressed);
}

void XWidget::OnPressed(bool pressed) {
  Point scale{getScaleX(), getScaleY()};
  if (pressed && hitted_scale_) {
    // Kept apart from pressed_, since hitted_scale_ can be switched while the widget is held down;
    // letting go undoes only growth that took place.
    grown_ = true;
    normal_scale_ = scale;
    setScale(scale.x * kPressedScale, scale.y * kPressedScale);
  } else if (std::exchange(grown_, false) &&
             scale == normal_scale_ * kPressedScale) {  // no other code has changed it
    setScale(normal_scale_.x, normal_scale_.y);
  }
}

void XWidget::Click() {
  if (!click_) return;
  auto listener = click_;  // may be replaced, and the widget removed, while it runs
  Guard(listener, this);
}

void XWidget::OnTouch(const Touch& touch, XuiTouchEventType kind) {
  // A listener may remove the widget, and Click still needs it afterwards.
  Ref<XWidget> self = this;
  bool inside = enabled_ && kind != XuiTouchEventType::Canceled && HitTest(touch.location);
  bool ended = kind == XuiTouchEventType::Ended;
  SetPressed(inside && !ended);
  if (touch_) {
    auto listener = touch_;
    Guard(listener, this, kind, touch);
  }
  if (inside && ended) Click();
}
