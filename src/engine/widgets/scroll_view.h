// A window onto a larger inner area, which the player drags and flings. Lists and pages are built on it.
#pragma once
#include "engine/scene/actions.h"
#include "engine/widgets/widget.h"

enum class ScrollDir { Vertical = 1, Horizontal = 2, Both = 3 };
enum class ScrollEvent { Moved = 2, Stopped = 5 };

class XScrollView : public XWidget {
 public:
  static Ref<XScrollView> create(ScrollDir direction = ScrollDir::Vertical) {
    return Make<XScrollView>(direction);
  }
  explicit XScrollView(ScrollDir direction);
  ~XScrollView() override;
  const char* getKind() const override { return "XScrollView"; }
  ScrollDir getDirection() const { return direction_; }
  void setBounce(bool bounce) { bounce_ = bounce; }         // can be pulled beyond its ends, and swings back
  void setBarVisible(bool visible) { has_bar_ = visible; }  // a scroll bar, only beside vertical views

  // The inner area holds the children and is never smaller than the view. Its position is 0 where its bottom
  // or left end shows; where its top or right end shows it is view size - inner size, so mostly negative.
  void setInnerSize(float width, float height) { ResizeInner({width, height}, false); }
  Size getInnerSize() { return Inner().getContentSize(); }
  Point getInnerPosition() { return Inner().getPosition(); }

  // False: code can move the inner area beyond its ends.
  void setKeepInside(bool keep) { keep_inside_ = keep; }
  void setInnerPosition(Point position) { ScrollTo(position, 0); }
  void scrollToX(float x, float seconds) { ScrollTo({x, getInnerPosition().y}, seconds); }
  void scrollToY(float y, float seconds) { ScrollTo({getInnerPosition().x, y}, seconds); }
  // Percentages count from the top and from the left.
  void scrollToPercentVertical(float percent, float seconds);
  void scrollToPercentHorizontal(float percent, float seconds);
  void jumpToPercentVertical(float percent) { scrollToPercentVertical(percent, 0); }
  void jumpToPercentHorizontal(float percent) { scrollToPercentHorizontal(percent, 0); }
  void jumpToTop() { jumpToPercentVertical(0); }
  void jumpToBottom() { jumpToPercentVertical(100); }
  void jumpToLeft() { jumpToPercentHorizontal(0); }
  void jumpToRight() { jumpToPercentHorizontal(100); }

  bool Wheel(Point way);  // in notches of the mouse wheel; false: it can't scroll that way
  // The player has scrolled last: code that keeps the view at a place must stop doing so.
  bool isLeftToPlayer() const { return left_to_player_; }
  void setLeftToPlayer(bool left) { left_to_player_ = left; }

  // Called at most once a frame with Moved, whether the player or code has moved the inner area, and with
  // Stopped at the end.
  using ScrollListener = std::function<void(XScrollView* view, ScrollEvent event)>;
  void addScrollEventListener(ScrollListener listener) { listeners_.push_back(std::move(listener)); }

  void addChild(Ref<XNode> child, int z = 0, int tag = -1) override;
  void removeChild(XNode* child, bool cleanup = true) override;
  void removeAllChildren(bool cleanup = true) override;
  void setContentWH(float width, float height) override;
  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override;
  bool ClipsTouches() const override { return true; }
  bool TakesOver(const Touch& touch) override;
  void OnTouch(const Touch& touch, XuiTouchEventType kind) override;

 protected:
  // For lists and pages. Rearrange requests a layout: Arrange then places the children before the inner area
  // is used again.
  void Rearrange();
  virtual void Arrange() {}
  virtual void OnChildRemoved(XNode* child) {}
  bool Holds(const XNode& child) const;
  XNode& Inner();
  void ResizeInner(Size size, bool keep_top);  // false: when it shrinks, its bottom stays in place
  void ScrollTo(Point position, float seconds, EaseCurve ease = nullptr);
  void Shift(Point by);  // moves the inner area, and a running scroll with it
  virtual void OnFinger(const Touch& touch, XuiTouchEventType kind) {}  // only of the finger that scrolls
  virtual void Released(Point speed);                                   // after a drag
  virtual void OnWheel(Point way);                                      // by the mouse wheel
  virtual void Step(float elapsed);  // called each frame while anything moves
  void Wake();                       // requests the next Step
  bool IsMoving() const;
  bool IsDragged() const { return finger_ != kNone && dragged_; }
  bool IsTap() const { return !dragged_ && !caught_; }  // the current or last touch hasn't scrolled

  void Click() override;
  void OnEvent(NodeEvent event) override;

 private:
  struct InnerArea;
  struct NextStep;
  struct TimedScroll {
    Point from, to;
    float seconds = 0, passed = 0;
    EaseCurve ease = nullptr;
    bool Runs() const { return seconds > 0; }
    Point Next(float elapsed);
  };
  Point Inside(Point position) const;  // the nearest within the ends
  bool WantsDrag(const Touch& touch) const;
  bool HasRoom(Point way) const;
  bool OuterHasRoom(Point way) const;
  void Drag(const Touch& touch);
  void Glide(float elapsed);
  void Tell(ScrollEvent event);

  const ScrollDir direction_;
  bool has_bar_ = true, bounce_ = false, keep_inside_ = true, stale_ = false, awake_ = false,
       left_to_player_ = false;
  Ref<InnerArea> inner_;
  Size wanted_;  // requested size of the inner area
  TimedScroll timed_;
  Point speed_;  // in points a second, of the finger or of the fling
  Point told_;   // position at the last Moved event
  bool told_moved_ = false;
  std::vector<ScrollListener> listeners_;

  static constexpr int kNone = -1;
  int finger_ = kNone;
  bool dragged_ = false, caught_ = false;  // the current touch has scrolled; it has stopped a fling
  Point last_, swept_;        // last point of the finger; its movement of the area since the last step
  Weak<XScrollView> nested_;  // the view inside this one that was touched last
};
