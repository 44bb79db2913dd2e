// A list that scrolls: one render (base_render.h) for each row of its data. Pages make it at a place of their
// layout:
//
//   list = CreateListView("phList", "phCell", ClassOf<Cell>(), ON(OnClickCell));
//   list->SetDataList(rows);
//   void OnClickCell(int index, const Value& row) { selectID = index;  FlushPanel(); }
//
// Indexes count from 1. Rows far from the visible part are neither built nor drawn, so lists can be long.
#pragma once
#include <optional>

#include "ui/list/base_render.h"

class ListView : public Object {
 public:
  enum Direction { Top, Right, Bottom, Left };

  struct Config {
    float x = 0, y = 0, width = 0, height = 0;
    ScrollDir direction = ScrollDir::Vertical;
    RenderClass itemRender = nullptr;
    ListViewGravity gravity = ListViewGravity::CenterHorizontal;
    bool bounce = false;
    Value ui_config;     // the part of a layout that each render is built from
    int line_count = 0;  // of a grid, see XListView::setLines
    float line_dis = 0;
  };
  XListView* CreateView(const Config& config);  // for its owner to add to a node
  XListView* GetView() const { return list_view_; }
  void Delete() override;

  // --- what it shows ---
  // Each render gets the row that is now at its index. Nil changes nothing; SetDataList({}) empties the list.
  void SetDataList(const Value& rows);
  void SetDataList(std::initializer_list<Value> rows) { SetDataList(Value::List(rows)); }
  template <class T>
  void SetDataList(const std::vector<T>& rows) {
    SetDataList(Value::ListOf(rows));
  }
  const Value& GetDataList() const { return data_list_; }
  void RefreshCurItems();  // draws all rows again, with their current data
  void SetVisible(bool visible) { list_view_->setVisible(visible); }

  // --- the chosen row ---
  // Also called when the same row is selected again. `call` can take the index and the row.
  void SetSelectCallBack(AnyCall call);
  void SetSelectCheckCallBack(std::function<bool(int index, const Value& row)> may_select);
  void SelectIndex(int index);    // as a touch does
  void ChangeToIndex(int index);  // without the callbacks
  void SetSelectItem(BaseRender* item);
  void CancelSelect() { SetSelectItem(nullptr); }
  // For goods, which move up when others are sold out: a press then follows its row (engine/scene/presses.h). Set it before the data.
  void SetFollowsRows(bool follows) { follows_rows_ = follows; }
  BaseRender* GetSelectItem() const { return cur_select_item_.get(); }
  Value GetSelectData() const { return cur_select_item_ ? cur_select_item_->GetData() : Value(); }
  int GetSelectIndex() const;  // 0: none

  // --- its renders ---
  BaseRender* GetItemAt(int index) const;
  int GetItemIndex(const BaseRender* item) const;  // -1: not in it
  const std::vector<Own<BaseRender>>& GetAllItems() const { return items_; }
  int GetCount() const { return int(items_.size()); }
  virtual Own<BaseRender> NewItem();
  void AddItem(Own<BaseRender> item) { AddItemAt(std::move(item), GetCount() + 1); }
  void AddItemAt(Own<BaseRender> item, int index);
  void RemoveAt(int index);
  void RemoveAllItem();
  void MoveFrontToLast();

  // --- how they stand ---
  void SetMargin(float margin);
  void SetItemsInterval(float interval);  // below 0 they overlap
  void SetGravity(ListViewGravity gravity = ListViewGravity::CenterHorizontal);
  // For horizontal lists: centres the items with this gap; 0: spreads them over the whole width. `width` of
  // an item, 0: that of its layout.
  void SetCenter(bool center, float width = 0, float gap = 0);
  void SetAutoSupply(bool supply) { is_auto_supply_ = supply; }  // fills the view with renders without data
  void SetMinCount(int count) { min_show_count_ = count; }       // creates at least so many renders
  void SetIsUseStepCalc(bool use) { is_use_step_calc_ = use; }   // false: rows are built and drawn at once
  void SetDelayCreateCount(int most) { delay_create_count_ = most; }  // renders that are created at a time

  // --- scrolling; a jump is repeated when items change their places, until the player scrolls or SetDataList is called ---
  void SetSelectItemToTop(int index);
  void SetSelectItemToLeft(int index) { MoveItemToLeft(index, 0); }
  void MoveItemToLeft(int index, float seconds);
  void MoveToPos(float position);  // from the top; in a row the position of the inner area
  void SetJumpDirection(std::optional<Direction> direction);  // to this end, also after each new data
  void Rewind();  // as its window opens again: to the start, but not if a row is chosen
  void JumpToTop() { list_view_->jumpToTop(); }
  void jumpToBottom() { list_view_->jumpToBottom(); }
  void JumpToLeft() { list_view_->jumpToLeft(); }
  void JumpToRight() { list_view_->jumpToRight(); }
  // Buttons that scroll by `step`: the first to the left or down, the second back. They are visible while the
  // list can scroll that way.
  void ListMove(Node first, Node second, float step = 100);
  void AddScrollEvent(std::function<void()> call);  // called now, and after each scroll or layout

 protected:
  bool drops_at_once = false;  // surplus renders are removed all at once, in spite of SetDelayCreateCount

 private:
  bool IsRow() const { return list_view_->getDirection() != ScrollDir::Vertical; }
  void OnListEvent(XuiListEventType event, int index);
  void OnMoved();
  void RefreshItems();
  void Fill(int from, int to);
  int CountToFill() const;
  void AutoCenter();
  void AutoJump();
  void DrawNear();
  void CheckButtonVisible();
  void Scroll(float by);

  Ref<XListView> list_view_ = XListView::create();  // replaced by CreateView
  RenderClass item_render_ = nullptr;
  Value ui_config_, data_list_ = Value::NewTable();
  std::vector<Own<BaseRender>> items_;
  std::vector<Weak<BaseRender>> near_;  // in the view or near it
  Weak<BaseRender> cur_select_item_;
  Fn<void(const Args&)> select_callback_;
  Fn<bool(int, const Value&)> select_check_callback_;
  Fn<void()> scroll_callback_;

  int jump_top_index_ = 0, jump_left_index_ = 0;
  std::optional<float> jump_pos_;
  std::optional<Direction> jump_direction_;
  bool is_center_ = false, is_use_step_calc_ = true, is_auto_supply_ = false, follows_rows_ = false;
  float item_width_ = 0, forceGap_ = 0, oldMargin_ = 0, oldInterval_ = 0;
  int min_show_count_ = 0, delay_create_count_ = 1000, delay_timer_ = 0;
  Node btn_top_node_, btn_bottom_node_;
};
