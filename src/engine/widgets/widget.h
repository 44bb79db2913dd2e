// Base of everything that can be touched.
#pragma once
#include "engine/scene/node.h"
#include "engine/scene/touch.h"

class XWidget : public XNode {
 public:
  const char* getKind() const override { return "XWidget"; }

  // An enabled widget swallows touches over its area, also when nothing of it can be seen; one that is hidden or not
  // enabled lets them pass. Children are found outside their parent's box too, but not outside a clipping ancestor.
  void setTouchEnabled(bool enabled) { touch_enabled_ = enabled; }
  bool isTouchEnabled() const { return touch_enabled_; }
  void setEnabled(bool enabled);  // false: neither clicks nor looks like it could
  bool isEnabled() const { return enabled_; }

  // One listener of each kind; a later one replaces it.
  using ClickListener = std::function<void(XWidget* sender)>;
  using TouchListener = std::function<void(XWidget* sender, XuiTouchEventType kind, const Touch& touch)>;
  void addClickEventListener(ClickListener listener) { click_ = std::move(listener); }
  void addTouchEventListener(TouchListener listener) { touch_ = std::move(listener); }
  void setIsHittedScale(bool scales) { hitted_scale_ = scales; }
  void setPressedScale(float scale) { pressed_scale_ = scale; }

  // For the router.
  virtual bool HitTest(Point world) const;       // inside its box
  virtual bool ClipsTouches() const { return false; }  // children outside its box can't be touched
  virtual void OnTouch(const Touch& touch, XuiTouchEventType kind);
  // Asked of every ancestor at each move of a touch that a child holds. Answering true takes the touch over: the
  // child gets Canceled, this widget the rest.
  virtual bool TakesOver(const Touch& touch) { return false; }

 protected:
  virtual void OnPressed(bool pressed);  // redraw as held down or let go
  virtual void OnEnabled() {}
  virtual void Click();
  bool pressed_ = false;

 private:
  bool touch_enabled_ = false, enabled_ = true, hitted_scale_ = false;
  float pressed_scale_ = 1.05f, normal_scale_x_ = 1, normal_scale_y_ = 1;
  ClickListener click_;
  TouchListener touch_;
};
