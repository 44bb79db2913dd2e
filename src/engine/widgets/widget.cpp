#include "engine/widgets/widget.h"

#include "engine/base/guard.h"

void XWidget::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  OnEnabled();
}

bool XWidget::HitTest(Point world) const {
  Point p = convertToNodeSpace(world);
  Size size = getContentSize();
  return Rect{0, 0, size.width, size.height}.Contains(p);
}

void XWidget::OnPressed(bool pressed) {
  if (!hitted_scale_) return;
  if (pressed) {
    normal_scale_x_ = getScaleX();
    normal_scale_y_ = getScaleY();
    setScale(normal_scale_x_ * pressed_scale_, normal_scale_y_ * pressed_scale_);
  } else {
    setScale(normal_scale_x_, normal_scale_y_);
  }
}

void XWidget::Click() {
  if (!click_) return;
  auto listener = click_;  // may be replaced, and the widget removed, while it runs
  Guard(listener, this);
}

void XWidget::OnTouch(const Touch& touch, XuiTouchEventType kind) {
  Ref<XWidget> self = this;
  bool inside = kind != XuiTouchEventType::Canceled && HitTest(touch.location);
  bool pressed = inside && kind != XuiTouchEventType::Ended;
  bool clicked = inside && kind == XuiTouchEventType::Ended && enabled_;
  if (pressed != pressed_ && enabled_) {
    pressed_ = pressed;
    OnPressed(pressed);
  }
  if (touch_) {
    auto listener = touch_;
    Guard(listener, this, kind, touch);
  }
  if (clicked) Click();
}
