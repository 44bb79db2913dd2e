// A scroll view that places its children one after another, from the top or from the left.
#pragma once
#include "engine/widgets/scroll_view.h"

// The place of items across the list's direction. Values of the other direction centre them.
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
  // A grid with so many items side by side, each centred in its share, and `length` from line to line. 0: no
  // grid.
  void setLines(int items_in_line, float length);
  float getLineLength() const { return line_length_; }
  float getItemsInterval() const { return interval_; }

  // Indexes count from 0. One that doesn't exist returns null, and changes nothing; insertItem takes the
  // nearest end instead.
  void pushBackItem(Ref<XNode> item) { addChild(std::move(item)); }
  void insertItem(Ref<XNode> item, int index) { Insert(std::move(item), index, 0, -1); }
  void removeItem(int index, bool cleanup = true);
  void removeAllItems() { removeAllChildren(); }
  XNode* getItem(int index) const;
  int getItemCount() const { return int(items_.size()); }

  // Items are placed in the next frame after a change; layoutNow places them at once. An item whose size has
  // changed calls requestLayout.
  void requestLayout() { Rearrange(); }
  void layoutNow();

  // Refresh is sent after each layout, with index -1. The other events are for a touch on an item, which ends
  // with Canceled if it became a drag.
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

  float GetHidden();  // length of the list before its visible part

  struct Place {
    XNode* item = nullptr;   // null: removed since
    float from = 0, to = 0;  // along the list
  };
  std::vector<XNode*> items_;
  std::vector<Place> places_;  // of the last layout
  ListViewGravity gravity_ = ListViewGravity::CenterHorizontal;
  float margin_ = 0, interval_ = 0, line_length_ = 0;
  int items_in_line_ = 0;  // 0: no grid
  bool arranged_ = false;  // Refresh is still to be sent
  Weak<XNode> pressed_;
  ListListener listener_;
};
