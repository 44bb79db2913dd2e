// Base of everything that can be touched.
#pragma once
#include "engine/scene/node.h"
#include "engine/scene/touch.h"

class XWidget : public XNode {
 public:
  const char* getKind() const override { return "XWidget"; }

  // Such a widget swallows touches in its area, even if it is transparent; a hidden or disabled one lets them
  // pass.
  void setTouchEnabled(bool enabled) { touch_enabled_ = enabled; }
  bool isTouchEnabled() const { return touch_enabled_; }
  void setEnabled(bool enabled);  // false: greyed out, can't be clicked
  bool isEnabled() const { return enabled_; }

  // One listener of each kind; a new one replaces it.
  using ClickListener = std::function<void(XWidget* sender)>;
  using TouchListener = std::function<void(XWidget* sender, XuiTouchEventType kind, const Touch& touch)>;
  void addClickEventListener(ClickListener listener) { click_ = std::move(listener); }
  void addTouchEventListener(TouchListener listener) { touch_ = std::move(listener); }
  bool hasListener() const { return click_ || touch_; }           // else it is only a background
  void setIsHittedScale(bool scales) { hitted_scale_ = scales; }  // grows while it is held down
  // For widgets that are dragged themselves: no list around them scrolls.
  void setKeepsTouch(bool keeps) { keeps_touch_ = keeps; }
  bool getKeepsTouch() const { return keeps_touch_; }
  bool IsPressed() const { return pressed_; }

  // For the router.
  virtual void OnTouch(const Touch& touch, XuiTouchEventType kind);
  // Called for each ancestor, the nearest first, when a touch of a child begins and for each of its moves.
  // True takes the touch over: this widget gets its further events, and the child Canceled if it had got the
  // beginning.
  virtual bool TakesOver(const Touch& touch) { return false; }

 protected:
  virtual void OnPressed(bool pressed);  // redraw as held down or let go
  virtual void OnEnabled() {}
  virtual void Click();

 private:
  void SetPressed(bool pressed);

  bool touch_enabled_ = false, enabled_ = true, hitted_scale_ = false, pressed_ = false, grown_ = false;
  bool keeps_touch_ = false;
  Point normal_scale_;  // as it was before it was pressed
  ClickListener click_;
  TouchListener touch_;
};
