// One router for every finger and the mouse: finds who is touched, and keeps the touch with who claimed it.
#pragma once
#include <functional>
#include <map>
#include <vector>

#include "engine/base/geometry.h"
#include "engine/base/handle.h"

class XNode;
class XWidget;

struct Touch {
  int id = 0;
  Point location, start, previous;  // screen points, from the lower left
  int getId() const { return id; }
  Point getLocation() const { return location; }
  Point getStartLocation() const { return start; }
  Point getPreviousLocation() const { return previous; }
};

enum class XuiTouchEventType { Began = 0, Moved = 1, Ended = 2, Canceled = 3 };

class TouchRouter {
 public:
  // Widgets first, the one drawn on top before the others; then the listeners, the lowest priority number
  // first. Who claims the beginning gets the moves and the end, wherever they happen. A widget follows one
  // touch at a time and swallows others.
  void Handle(XuiTouchEventType kind, int id, Point screen);
  void CancelAll();

  // Answers true to "began" to claim the touch: it then gets the moves and the end.
  using Listener = std::function<bool(const Touch&, XuiTouchEventType)>;
  int AddListener(int priority, Listener listener);
  void RemoveListener(int handle);

  void SetRoot(XNode* root) { root_ = root; }
  XNode* GetRoot() const { return root_.get(); }
  XWidget* Find(Point screen) const;                  // who would get a touch there
  static XWidget* FindIn(XNode& node, Point screen);  // the same, if nothing but this node were there
  // The last touch has hit this one, and was meant for whoever lies there; with a name, only if that is its.
  void ClickBehind(XNode& front, const std::string& name = {});

 private:
  struct Claim {
    Touch touch;
    Weak<XWidget> widget;
    int listener = 0;
    bool is_press = false;  // of that widget
  };
  struct Entry {
    int handle, priority;
    Listener call;
  };
  void Begin(int id, Point screen);
  bool TakeOver(int id, XuiTouchEventType kind);
  bool Send(const Claim& claim, XuiTouchEventType kind);
  bool IsBusy(const XWidget* widget) const;

  Weak<XNode> root_;
  Point last_;                   // where a touch has ended
  std::map<int, Claim> claims_;  // by the touch's id
  std::vector<Entry> listeners_;
  int next_handle_ = 0;
};
