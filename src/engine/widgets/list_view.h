// A scroll view that places its children one after another, from the top or from the left.
#pragma once
#include "engine/widgets/scroll_view.h"

// Where items stand across the list's direction; a value of the other direction centres them.
enum class ListViewGravity {
  Left = 0,
  Right = 1,
  CenterHorizontal = 2,
  Top = 3,
  Bottom = 4,
  CenterVertical = 5
};
enum class XuiListEventType { Began = 0, Refresh = 1, Ended = 2, Canceled = 3 };

class XListView : public XScrollView {
 public:
  static Ref<XListView> create(ScrollDir direction = ScrollDir::Vertical) {
    return Make<XListView>(direction);
  }
  using XScrollView::XScrollView;
  const char* getKind() const override { return "XListView"; }

  void setGravity(ListViewGravity gravity);
  void setMargin(float margin);  // before the first item and behind the last
  float getMargin() const { return margin_; }
  void setItemsInterval(float interval);  // below 0 the items overlap
  // A grid: so many items side by side, each in the middle of its share, and so far from line to line. 0:
  // none.
  void setLines(int items_in_line, float length);
  float getLineLength() const { return line_length_; }
  float getItemsInterval() const { return interval_; }

  // Positions count from 0; one that doesn't exist answers nothing and changes nothing.
  void pushBackItem(Ref<XNode> item) { addChild(std::move(item)); }
  void insertItem(Ref<XNode> item, int index) { Insert(std::move(item), index, 0, -1); }
  void removeItem(int index, bool cleanup = true);
  void removeAllItems() { removeAllChildren(); }
  XNode* getItem(int index) const;
  int getItemCount() const { return int(items_.size()); }

  // Items are placed once a frame, when something has changed. An item that changes its own size asks for it;
  // who needs the places at once has them made now.
  void requestLayout() { Rearrange(); }
  void layoutNow();

  // Refresh follows every layout and has no item: index -1. The others tell of a touch on an item, which ends
  // with Canceled when it turned into a drag.
  using ListListener = std::function<void(XListView* list, XuiListEventType event, int index)>;
  void addListEventListener(ListListener listener) { listener_ = std::move(listener); }

  void addChild(Ref<XNode> child, int z = 0, int tag = -1) override {
    Insert(std::move(child), getItemCount(), z, tag);
  }

 protected:
  void Arrange() override;
  void OnChildRemoved(XNode* child) override;
  void OnFinger(const Touch& touch, XuiTouchEventType kind) override;
  void Step(float elapsed) override;

 private:
  void Insert(Ref<XNode> item, int index, int z, int tag);
  void ArrangeLines();
  XNode* ItemAt(Point world);
  int IndexOf(const XNode* item) const;
  void Tell(XuiListEventType event, int index);

  float GetHidden();  // how much of the list lies before what shows

  struct Place {
    XNode* item = nullptr;
    float from = 0, to = 0;  // along the list
  };
  std::vector<XNode*> items_;
  std::vector<Place> places_;  // as they were arranged last; some may have gone since
  ListViewGravity gravity_ = ListViewGravity::CenterHorizontal;
  float margin_ = 0, interval_ = 0, line_length_ = 0;
  int items_in_line_ = 0;  // 0: no grid
  bool arranged_ = false;  // and not told yet
  Weak<XNode> pressed_;
  ListListener listener_;
};
