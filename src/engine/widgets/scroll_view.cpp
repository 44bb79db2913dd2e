/*
 * Shows a part of a larger inner area, which holds the children, and moves it by finger, wheel,
 * fling or timed scroll. Motion over time runs through Step, called by a one-shot action that Wake
 * queues, so a view at rest needs no work per frame. Step first finishes a pending layout, then
 * measures the drag, follows timed_ or glides, and last sends the events. The scroll position is
 * the inner area's lower left corner, with y upwards: on each axis it runs from view size minus
 * inner size up to 0.
 */
#include "engine/widgets/scroll_view.h"

#include "engine/base/guard.h"
#include "engine/engine.h"
#include "engine/scene/presses.h"

namespace {

constexpr float kThreshold = 15;       // points that a finger moves before it drags: a good millimetre
constexpr float kOverhang = 50;        // how far shadows and glows may reach over the edge of their node
constexpr float kFriction = 2.5f;      // of a fling, per second
constexpr float kSpring = 15;          // of the ends, per second
constexpr float kSlowest = 15;         // points a second: a fling ends below that
constexpr float kSpeedMemory = 0.04f;  // seconds over which the speed of a finger is averaged
constexpr float kNotch = 100, kNotchSeconds = 0.15f;  // of the mouse wheel

// One axis of a fling: slows down between the ends, swings back from beyond them.
void Roll(float& at, float& speed, float end, float elapsed) {
  // Glide passes the position moved inside the ends as `end`, so equality means free flight. The
  // way is the integral of the fading speed and doesn't depend on the frame rate: from 1000 a
  // second down to 15 it is (1000 - 15) / 2.5 = 394 points.
  if (at == end) {
    float fade = std::exp(-kFriction * elapsed);
    at += speed * (1 - fade) / kFriction;
    speed = std::fabs(speed) < kSlowest ? 0 : speed * fade;
  } else {
    // The exact solution of a critically damped spring, so it settles without swinging to and fro
    // and stays stable in long frames.
    float off = at - end, pull = speed + kSpring * off, fade = std::exp(-kSpring * elapsed);
    off = (off + pull * elapsed) * fade;
    speed = (speed - kSpring * pull * elapsed) * fade;
    // Lands exactly on the end, because IsMoving compares positions and would otherwise keep the
    // view awake.
    if (std::fabs(off) < 0.5f && std::fabs(speed) < kSlowest) off = speed = 0;
    at = end + off;
  }
}

}  // namespace

// Draws only those children of which something can be seen.
struct XScrollView::InnerArea : XNode {
  explicit InnerArea(XScrollView* view) : view(view) { setAnchorPoint(0, 0); }

  void removeChild(XNode* child, bool cleanup) override {
    // Both are held, as the removal may drop the last reference while the view is still to be
    // told. `view` is null once the scroll view is gone.
    Ref<XNode> self = this, held = child;
    XNode::removeChild(child, cleanup);
    if (view) view->OnChildRemoved(child);
  }
  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override {
    Affine world = parent * getLocalTransform();
    Size size = view->getContentSize();
    // The view's box as seen from the inner area: at y = -600 a view 400 high shows 600 to 1000,
    // widened here to 550 to 1050.
    Rect seen{-getPosition().x - kOverhang, -getPosition().y - kOverhang, size.width + 2 * kOverhang,
              size.height + 2 * kOverhang};
    for (auto& child : getChildren())
      if (child->getBounds().Overlaps(seen)) child->Visit(canvas, world, color, mode);
  }

  XScrollView* view;
};

struct XScrollView::NextStep : XAction {
  explicit NextStep(XScrollView* view) : view(view) {}
  float Step(XNode&, float elapsed) override {
    Ref<XScrollView> held = view.get();  // a listener may remove it
    if (!held) return 0;
    // Cleared before the step, so that a Wake during it can queue the action for the next frame.
    held->awake_ = false;
    held->Step(elapsed);
    return 0;
  }
  Weak<XScrollView> view;
};

XScrollView::XScrollView(ScrollDir direction) : direction_(direction), inner_(Make<InnerArea>(this)) {
  setTouchEnabled(true);
  // XScrollView's own addChild would put the inner area into itself.
  XWidget::addChild(inner_);
}

// Something else may still hold the inner area, whose removeChild would then reach for a destroyed
// view.
XScrollView::~XScrollView() { inner_->view = nullptr; }

void XScrollView::addChild(Ref<XNode> child, int z, int tag) { inner_->addChild(std::move(child), z, tag); }
void XScrollView::removeChild(XNode* child, bool cleanup) { inner_->removeChild(child, cleanup); }
void XScrollView::removeAllChildren(bool cleanup) { inner_->removeAllChildren(cleanup); }

bool XScrollView::Holds(const XNode& child) const { return child.getParent() == inner_.get(); }

void XScrollView::setContentWH(float width, float height) {
  const float grown = height - getContentSize().height;
  XWidget::setContentWH(width, height);
  ResizeInner(wanted_, true);
  // With y upwards a taller view has its top edge higher, so the area moves up with it and the
  // same content stays on top.
  Shift({0, grown});
  Rearrange();
}

// A wanted size below the view's is raised to it, which keeps the lower limit in Inside from
// exceeding 0. With keep_top the top edge stays: growing from 1000 to 1200, the area moves down by
// 200. Without it, a shrinking area keeps its lower edge instead.
void XScrollView::ResizeInner(Size wanted, bool keep_top) {
  wanted_ = wanted;
  const Size view = getContentSize(), old = inner_->getContentSize();
  const Size size{std::max(view.width, wanted.width), std::max(view.height, wanted.height)};
  if (size == old) return;
  inner_->setContentWH(size.width, size.height);
  const float shrunk = old.height - size.height;
  Shift({0, keep_top ? shrunk : std::min(shrunk, 0.0f)});
}

void XScrollView::Shift(Point by) {
  const Point at = inner_->getPosition() + by;
  // A running scroll is moved as a whole, so it still ends at the same content. A drag needs no
  // such change, as it works with differences.
  timed_.from = timed_.from + by;
  timed_.to = Inside(timed_.to + by);
  inner_->setPosition(timed_.Runs() ? at : Inside(at));
  Wake();
}

Point XScrollView::Inside(Point p) const {
  if (!keep_inside_) return p;
  Size view = getContentSize(), inner = inner_->getContentSize();
  return {std::max(view.width - inner.width, std::min(0.0f, p.x)),
          std::max(view.height - inner.height, std::min(0.0f, p.y))};
}

void XScrollView::ScrollTo(Point position, float seconds, EaseCurve ease) {
  // Runs a pending layout first, since Inside depends on the size it gives. During a drag the area
  // jumps, because Step would not advance timed_ then.
  XNode& inner = Inner();
  speed_ = {};
  timed_ = {};
  left_to_player_ = false;
  if (seconds > 0 && !IsDragged())
    timed_ = {inner.getPosition(), Inside(position), seconds, 0, ease};
  else
    inner.setPosition(Inside(position));
  Wake();
}

Point XScrollView::TimedScroll::Next(float elapsed) {
  passed += elapsed;
  if (passed >= seconds) {
    seconds = 0;
    return to;
  }
  const float t = passed / seconds;
  return from + (to - from) * (ease ? ease(t) : t);
}

void XScrollView::scrollToPercentVertical(float percent, float seconds) {
  scrollToY((getContentSize().height - getInnerSize().height) * (1 - percent / 100), seconds);
}

void XScrollView::scrollToPercentHorizontal(float percent, float seconds) {
  scrollToX((getContentSize().width - getInnerSize().width) * percent / 100, seconds);
}

void XScrollView::Rearrange() {
  stale_ = true;
  Wake();
}

XNode& XScrollView::Inner() {
  if (stale_) {
    // Cleared first, so that a call of Inner() from within Arrange returns at once instead of
    // starting over, and a Rearrange made there stays pending.
    stale_ = false;
    Arrange();
  }
  return *inner_;
}

void XScrollView::Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) {
  if (!isVisible() || getOpacity() == 0) return;
  Inner();
  canvas.world = parent * getLocalTransform();
  canvas.PushClip({0, 0, getContentSize().width, getContentSize().height});
  XWidget::Visit(canvas, parent, color, mode);
  canvas.PopClip();
  if (!has_bar_ || direction_ != ScrollDir::Vertical) return;
  constexpr float kWide = 4, kGap = 4, kLeast = 110;
  const Size size = getContentSize();
  const float all = inner_->getContentSize().height;
  if (size.height < kLeast || all < size.height + 1) return;
  // The bar stands outside the box, so it is drawn after PopClip. The canvas is set again because
  // drawing the children may have changed it.
  canvas.world = parent * getLocalTransform();
  canvas.mode = mode;
  canvas.color = color;
  canvas.color.a = uint8_t(color.a * getOpacity() / 255);
  const float thumb = size.height * size.height / all;
  const float from = std::clamp(-inner_->getPosition().y * size.height / all, 0.f, size.height - thumb);
  canvas.Fill({size.width + kGap, 0, kWide, size.height}, {0, 0, 0, 110});
  canvas.Fill({size.width + kGap, from, kWide, thumb}, {194, 149, 82, 255});
}

// A cleanup ends all actions, so scrolls and flings end, too. Events that are still to be sent follow when
// the view enters a scene again.
void XScrollView::OnEvent(NodeEvent event) {
  XWidget::OnEvent(event);
  if (event == NodeEvent::Enter) return Wake();
  finger_ = kNone;
  if (event == NodeEvent::Exit) return;
  // The queued step has ended with the other actions. If the flag stayed set, Wake would not queue
  // another.
  awake_ = false;
  timed_ = {};
  speed_ = {};
  inner_->setPosition(Inside(inner_->getPosition()));
}

void XScrollView::Wake() {
  if (std::exchange(awake_, true)) return;
  inner_->runAction(Make<NextStep>(this));
}

bool XScrollView::IsMoving() const {
  Point at = inner_->getPosition();
  return IsDragged() || timed_.Runs() || speed_ != Point{} || Inside(at) != at;
}

void XScrollView::Step(float elapsed) {
  XNode& inner = Inner();
  if (IsDragged()) {
    // A running average: a frame of 0.016 s has the weight 1 - exp(-0.4) = 0.33. A finger that
    // rests before it lifts sweeps nothing, so the speed fades and no fling follows.
    if (elapsed > 0)
      speed_ = speed_ + (swept_ * (1 / elapsed) - speed_) * (1 - std::exp(-elapsed / kSpeedMemory));
    swept_ = {};
  } else if (timed_.Runs()) {
    inner.setPosition(timed_.Next(elapsed));
  } else if (finger_ == kNone) {
    // Not while a finger is down that hasn't dragged yet: the area waits under it.
    Glide(elapsed);
  }
  bool moving = IsMoving();
  if (moving) Wake();
  if (inner.getPosition() != told_) {
    told_ = inner.getPosition();
    if (left_to_player_) Engine::Get<Presses>().Expect(*this);
    told_moved_ = true;
    Tell(ScrollEvent::Moved);
  }
  if (!moving && std::exchange(told_moved_, false)) Tell(ScrollEvent::Stopped);
}

void XScrollView::Glide(float elapsed) {
  Point at = inner_->getPosition(), end = Inside(at);
  Roll(at.x, speed_.x, end.x, elapsed);
  Roll(at.y, speed_.y, end.y, elapsed);
  if (!bounce_) {
    end = Inside(at);
    if (at.x != end.x) speed_.x = 0;
    if (at.y != end.y) speed_.y = 0;
    at = end;
  }
  inner_->setPosition(at);
}

void XScrollView::Tell(ScrollEvent event) {
  for (auto listeners = listeners_; auto& listener : listeners) Guard(listener, this, event);
}

// True if scrolling that way would show more.
bool XScrollView::HasRoom(Point way) const {
  const Point at = inner_->getPosition(), to = Inside(at + way);
  return (int(direction_) & int(ScrollDir::Horizontal) && to.x != at.x) ||
         (int(direction_) & int(ScrollDir::Vertical) && to.y != at.y);
}

bool XScrollView::OuterHasRoom(Point way) const {
  for (XNode* up = getParent(); up; up = up->getParent())
    if (auto* around = dynamic_cast<XScrollView*>(up); around && around->HasRoom(way)) return true;
  return false;
}

// True if the touch moves along an axis that can scroll, and not more across it: that may be for an outer
// view. At an end it may be for an outer view, too.
bool XScrollView::WantsDrag(const Touch& touch) const {
  const Size view = getContentSize(), inner = inner_->getContentSize();
  const Point way = touch.location - touch.start;
  auto wants = [&](ScrollDir axis, Point along, float across, bool overflows) {
    const float length = std::fabs(along.x + along.y);
    if (!(int(direction_) & int(axis)) || !(overflows || bounce_) || length <= kThreshold) return false;
    if (direction_ != ScrollDir::Both && length < std::fabs(across)) return false;
    // At an end this view drags for its bounce only if no outer view could scroll that way
    // instead.
    return HasRoom(along) || !OuterHasRoom(along);
  };
  return wants(ScrollDir::Horizontal, {way.x, 0}, way.y, inner.width > view.width) ||
         wants(ScrollDir::Vertical, {0, way.y}, way.x, inner.height > view.height);
}

bool XScrollView::TakesOver(const Touch& touch) {
  if (!isTouchEnabled() || !isEnabled() || finger_ != kNone) return false;
  const XScrollView* nested = nested_.get();
  if (nested && nested->finger_ == touch.id && (nested->dragged_ || nested->WantsDrag(touch))) return false;
  return speed_ != Point{} || WantsDrag(touch);
}

void XScrollView::OnTouch(const Touch& touch, XuiTouchEventType kind) {
  Ref<XNode> self = this;
  // A touch that is taken over midway arrives here with Moved, so its start is made up for.
  if (finger_ == kNone && kind == XuiTouchEventType::Moved) OnTouch(touch, XuiTouchEventType::Began);
  if (finger_ == kNone && kind == XuiTouchEventType::Began) {
    finger_ = touch.id;
    dragged_ = false;
    // Noted before speed_ is cleared: a finger that stops a fling drags at once, without the
    // threshold.
    caught_ = speed_ != Point{};
    speed_ = swept_ = {};
    for (XNode* up = getParent(); up; up = up->getParent())
      if (auto* around = dynamic_cast<XScrollView*>(up)) around->nested_ = this;
  }
  if (finger_ != touch.id) return;  // one finger at a time
  if (kind == XuiTouchEventType::Moved) Drag(touch);
  bool over = kind == XuiTouchEventType::Ended || kind == XuiTouchEventType::Canceled;
  if (over) {
    // Freed before Wake, since Step glides only without a finger. Released then sets the speed or,
    // in a page view, starts a turn; a canceled touch passes no speed on.
    finger_ = kNone;
    if (!IsTap()) Released(kind == XuiTouchEventType::Ended ? speed_ : Point{});
    Wake();
  }
  OnFinger(touch, kind);
  XWidget::OnTouch(touch, kind);
}

void XScrollView::Released(Point speed) {
  speed_ = std::hypot(speed.x, speed.y) < kSlowest ? Point{} : speed;
}

void XScrollView::Drag(const Touch& touch) {
  if (!dragged_) {
    if (!caught_ && !WantsDrag(touch)) return;
    dragged_ = left_to_player_ = true;
    timed_ = {};
    const Point way = touch.location - touch.start;  // the area follows the finger from where the drag began
    // Leaves out the first 15 points, so the area doesn't jump: with the finger 30 to the right,
    // `free` is 0.5, last_ lies 15 from the start and the area moves by 15.
    const float free = caught_ ? 0 : kThreshold / std::max(std::fabs(way.x), std::fabs(way.y));
    last_ = convertToNodeSpace(touch.start + way * free);
    Wake();
  }
  Point here = convertToNodeSpace(touch.location), from = Inner().getPosition(), by = here - last_;
  last_ = here;
  if (direction_ == ScrollDir::Vertical) by.x = 0;
  if (direction_ == ScrollDir::Horizontal) by.y = 0;
  Point to = from + by, end = Inside(to);
  if (to.x != end.x) to.x = bounce_ ? from.x + by.x / 2 : end.x;
  if (to.y != end.y) to.y = bounce_ ? from.y + by.y / 2 : end.y;
  inner_->setPosition(to);
  // Counts the way the area really moved, halved or stopped at the ends, as Step derives the fling
  // from it.
  swept_ = swept_ + (to - from);
}

bool XScrollView::Wheel(Point way) {
  const bool can = isTouchEnabled() && isEnabled() && HasRoom(way);
  if (!can) return false;
  OnWheel(way);
  // Set after OnWheel, as ScrollTo clears it.
  return left_to_player_ = true;
}

void XScrollView::OnWheel(Point way) {
  // Adds to the target of a running scroll, so that three quick notches go 300 points if there is
  // room.
  const Point from = timed_.Runs() ? timed_.to : Inner().getPosition();
  ScrollTo(from + way * kNotch, kNotchSeconds, Ease::Out);
}

// A touch that became a drag must not also count as a click on the view.
void XScrollView::Click() {
  if (IsTap()) XWidget::Click();
}
