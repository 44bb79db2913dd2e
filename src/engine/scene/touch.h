// Routes the touches of all fingers and the mouse: finds the touched widget, and sends each touch to the
// widget or listener that has claimed it.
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
  Point location, start;  // screen points, from the lower left
  int getId() const { return id; }
  Point getLocation() const { return location; }
};

enum class XuiTouchEventType { Began = 0, Moved = 1, Ended = 2, Canceled = 3 };

class TouchRouter {
 public:
  // A touch goes to the widget that Presses finds for it, mostly the topmost one there, else to the listeners,
  // the lowest priority number first. The widget or listener that claims its beginning gets its moves and its
  // end, wherever they are. A widget follows one touch at a time and swallows others.
  void Handle(XuiTouchEventType kind, int id, Point screen);
  void CancelAll();

  // Returns true for Began to claim the touch: it then gets the moves and the end.
  using Listener = std::function<bool(const Touch&, XuiTouchEventType)>;
  int AddListener(int priority, Listener listener);
  void RemoveListener(int handle);

  void SetRoot(XNode* root) { root_ = root; }
  XNode* GetRoot() const { return root_.get(); }
  XWidget* Find(Point screen) const;                  // the topmost widget that takes touches there
  static XWidget* FindIn(XNode& node, Point screen);  // the same, only within `node`

 private:
  struct Claim {
    Touch touch;
    Weak<XWidget> widget;
    int listener = 0;
    bool is_press = false;  // of `widget`, or of the one that replaces it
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
  std::map<int, Claim> claims_;  // by the touch's id
  std::vector<Entry> listeners_;
  int next_handle_ = 0;
};
