/*
 * Keeps one render per row and feeds the rows to them, creating or removing renders in batches on
 * a timer. The order of items_ has to match that of the views in list_view_, because events and
 * positions of the one are applied to the other. After a layout, the Refresh event first repeats a
 * requested jump and then DrawNear tells the renders around the view to draw. Indexes count from 1
 * here and from 0 in the engine's list. Player selections go through a check and a callback;
 * ChangeToIndex uses neither.
 */
#include "ui/list/list_view.h"

#include <algorithm>

#include "ui/xui.h"

namespace {
constexpr double kBatchDelay = 0.1;     // seconds until more renders are made
constexpr float kButtonSeconds = 0.3f;  // of a scroll by ListMove's buttons
}  // namespace

XListView* ListView::CreateView(const Config& config) {
  // The render function also marks the view as created: a second call changes nothing and returns
  // null.
  if (item_render_) return nullptr;
  item_render_ = config.itemRender;
  ui_config_ = config.ui_config;
  list_view_ = XUI::CreateListView(config.x, config.y, config.width, config.height, config.direction);
  list_view_->setGravity(config.gravity);
  list_view_->setBounce(config.bounce);
  list_view_->setLines(config.line_count, config.line_dis);
  list_view_->addListEventListener(
      Tie([this](XListView*, XuiListEventType event, int index) { OnListEvent(event, index + 1); }));
  list_view_->addScrollEventListener(Tie([this](XScrollView*, ScrollEvent) { OnMoved(); }));
  return list_view_;
}

void ListView::Delete() {
  RemoveAllItem();
  Object::Delete();
}

void ListView::OnListEvent(XuiListEventType event, int index) {
  if (event == XuiListEventType::Ended) SelectIndex(index);
  if (event == XuiListEventType::Refresh) {
    // Jumps before OnMoved, so that the renders near the final position are drawn.
    AutoJump();
    OnMoved();
  }
  // Looked up only now, as the selection callback or a jump may have changed the renders.
  if (BaseRender* item = GetItemAt(index)) item->OnListEvent(event);
}

void ListView::OnMoved() {
  DrawNear();
  CheckButtonVisible();
  scroll_callback_();
}

// --- what it shows ---

void ListView::SetDataList(const Value& rows) {
  // From here to the null check the code runs even without rows: the old rows stay, but AutoJump
  // may act again and the single jumps are forgotten. jump_direction_ is kept.
  list_view_->setLeftToPlayer(false);
  jump_top_index_ = jump_left_index_ = 0;
  jump_pos_ = {};
  if (!rows || !item_render_) return;
  data_list_ = rows;
  AutoCenter();
  RefreshCurItems();
  RefreshItems();
  if (!is_use_step_calc_) list_view_->layoutNow();  // else new rows would lie on the first one for a frame
}

void ListView::RefreshCurItems() {
  // With 5 renders and 2 new rows, only 2 are filled if the rest will be removed. If extra renders
  // may stay, all 5 are filled, so that none keeps an old row.
  const bool all = is_auto_supply_ || min_show_count_ > 0;
  Fill(1, all ? GetCount() : std::min(GetCount(), int(data_list_.Count())));
}

void ListView::Fill(int from, int to) {
  for (int at = from; at <= to; ++at) {
    BaseRender* item = GetItemAt(at);
    if (!item) return;
    item->SetIndex(at);
    item->SetData(data_list_[at]);
  }
}

// Creates missing renders for the rows, or removes surplus ones.
void ListView::RefreshItems() {
  const int wanted =
      std::max({int(data_list_.Count()), is_auto_supply_ ? CountToFill() : 0, min_show_count_});
  while (drops_at_once && GetCount() > wanted) RemoveAt(GetCount());
  // The pending batch will count again from data_list_, so it also serves rows that were set in
  // the meantime.
  if (delay_timer_) return;
  const int count = GetCount(), missing = wanted - count;
  // With a delay_create_count_ of 5, 12 missing renders come as 5, 5 and 2; surplus ones are
  // removed from the end in the same steps.
  const int now = std::clamp(missing, -delay_create_count_, delay_create_count_);
  for (int i = now; i < 0; ++i) RemoveAt(GetCount());
  for (int i = 0; i < now; ++i) AddItem(NewItem());
  Fill(count + 1, GetCount());
  if (now == missing) return;
  delay_timer_ = AddDelayTimer(
      [this] {
        // Reset first, or RefreshItems would take this batch for a pending one and return.
        delay_timer_ = 0;
        RefreshItems();
      },
      kBatchDelay);
}

int ListView::CountToFill() const {
  const Size size = list_view_->getContentSize();
  const float length = IsRow() ? size.width : size.height;
  const float item = float(ui_config_[IsRow() ? "w" : "h"].Num());
  if (item <= 0) return 0;
  // For a length of 400, items of 100 and gaps of 10, there are 3 gaps, and (400 - 30) / 100
  // rounds up to 4 items.
  const float gaps = (std::ceil(length / item) - 1) * list_view_->getItemsInterval();
  return int(std::ceil((length - gaps) / item));
}

// --- the chosen row ---

void ListView::SetSelectCallBack(AnyCall call) { select_callback_ = Tie(std::move(call.call)); }
void ListView::SetSelectCheckCallBack(std::function<bool(int, const Value&)> may_select) {
  select_check_callback_ = Tie(std::move(may_select));
}

// The callback runs even if the row was chosen before. An index without a render clears the choice
// and is reported with an empty row, unless the check refuses it.
void ListView::SelectIndex(int index) {
  BaseRender* item = GetItemAt(index);
  const Value row = item ? item->GetData() : Value();
  if (select_check_callback_ && !select_check_callback_(index, row)) return;
  SetSelectItem(item);
  select_callback_({index, row});
}

void ListView::ChangeToIndex(int index) { SetSelectItem(GetItemAt(index)); }

void ListView::SetSelectItem(BaseRender* item) {
  if (cur_select_item_ == item) return;
  if (cur_select_item_) cur_select_item_->SetSelect(false);
  // Set before SetSelect, so that OnSelectChange already finds the new index through
  // GetSelectIndex. The render stays the current one even if its CanSelect refuses to show it.
  cur_select_item_ = item;
  if (item) item->SetSelect(true);
}

int ListView::GetSelectIndex() const { return cur_select_item_ ? GetItemIndex(cur_select_item_.get()) : 0; }

// --- its renders ---

BaseRender* ListView::GetItemAt(int index) const {
  return index >= 1 && index <= GetCount() ? items_[size_t(index) - 1].get() : nullptr;
}

int ListView::GetItemIndex(const BaseRender* item) const {
  auto found = std::find_if(items_.begin(), items_.end(), [&](auto& one) { return one.get() == item; });
  return found == items_.end() ? -1 : int(found - items_.begin()) + 1;
}

Own<BaseRender> ListView::NewItem() {
  auto item = item_render_();
  item->SetIsUseStepCalc(is_use_step_calc_);
  // Starts far with step drawing, so nothing is drawn until DrawNear finds it near the view.
  item->SetIsFar(is_use_step_calc_);
  if (ui_config_) item->SetUiConfig(ui_config_);
  // The index is the one last given by SetIndex, which can differ from the place in items_ after
  // renders were inserted, removed or moved.
  if (follows_rows_) item->AddClickEventListener(Tie([this](int index) { SelectIndex(index); }));
  return item;
}

void ListView::AddItemAt(Own<BaseRender> item, int index) {
  if (!item) return;
  index = std::clamp(index, 1, GetCount() + 1);
  // Comes before the move below, which empties `item`.
  list_view_->insertItem(item->GetView(), index - 1);
  items_.insert(items_.begin() + index - 1, std::move(item));
}

void ListView::RemoveAt(int index) {
  if (!GetItemAt(index)) return;
  list_view_->removeItem(index - 1);
  items_.erase(items_.begin() + index - 1);
}

void ListView::RemoveAllItem() {
  list_view_->removeAllItems();
  items_.clear();
}

void ListView::MoveFrontToLast() {
  if (GetCount() < 2) return;
  // Holds the render while it is in neither list. It keeps its data and its number when it is
  // added again.
  Own<BaseRender> first = std::move(items_.front());
  list_view_->removeItem(0, false);
  items_.erase(items_.begin());
  AddItem(std::move(first));
}

// --- how they stand ---

void ListView::SetMargin(float margin) { list_view_->setMargin(oldMargin_ = margin); }
void ListView::SetItemsInterval(float interval) { list_view_->setItemsInterval(oldInterval_ = interval); }
void ListView::SetGravity(ListViewGravity gravity) { list_view_->setGravity(gravity); }

void ListView::SetCenter(bool center, float width, float gap) {
  is_center_ = center;
  item_width_ = width;
  forceGap_ = gap;
  AutoCenter();
}

void ListView::AutoCenter() {
  if (!is_center_) {
    list_view_->setMargin(oldMargin_);
    return list_view_->setItemsInterval(oldInterval_);
  }
  if (item_width_ == 0) item_width_ = float(ui_config_["w"].Num());
  const float count = float(data_list_.Count());
  const float room = list_view_->getContentSize().width - count * item_width_;
  // Three rows of 100 in a width of 400 leave room for two gaps of 50 and no margin; with a
  // forceGap_ of 20 the margin is (100 - 40) / 2 = 30. A single row has no gap, which also avoids
  // a division by zero.
  const float gap = count < 2 ? 0 : forceGap_ > 0 ? forceGap_ : room / (count - 1);
  list_view_->setMargin(std::max(0.0f, (room - (count - 1) * gap) / 2));
  list_view_->setItemsInterval(gap);
}

// --- scrolling ---

// Draws the rows in view first, then those up to one length of the view before and behind it, so that they
// are complete when they come into view.
void ListView::DrawNear() {
  const Size view = list_view_->getContentSize(), inner = list_view_->getInnerSize();
  const Point at = list_view_->getInnerPosition();
  const bool row = IsRow();
  const float length = row ? view.width : view.height;
  // The inner y grows from the negative start to 0 at the end: with a view of 400 and an inner
  // height of 1000, y = -600 gives 0 and y = 0 gives 600.
  const float seen = row ? -at.x : inner.height + at.y - view.height;  // from the list's start
  // The first item that ends (1) or begins (-1) behind this point.
  auto first_behind = [&](float point, float side) {
    // A binary search, which relies on items_ being in the order of their places along the list.
    return std::partition_point(items_.begin(), items_.end(), [&](auto& item) {
      const Point middle = item->GetView()->getPosition();
      const Size size = item->GetView()->getContentSize();
      return (row ? middle.x + side * size.width / 2 : inner.height - middle.y + side * size.height / 2) <
             point;
    });
  };
  // A render that stays near is far only within this call. If it is queued already, it keeps its
  // place, as AddStep doesn't queue it twice.
  for (auto& item : near_)
    if (item) item->SetIsFar(true);
  auto from = first_behind(seen - length, 1), first_seen = first_behind(seen, 1);
  near_.clear();
  // For a view of 400 this covers the 800 from its start onwards; the 400 before it are added
  // afterwards and so queued last.
  for (auto item = first_seen; item != first_behind(seen + 2 * length, -1); ++item)
    near_.push_back(item->get());
  for (auto item = from; item != first_seen; ++item) near_.push_back(item->get());
  for (auto& item : near_) item->SetIsFar(false);
}

void ListView::AutoJump() {
  // Once the player has scrolled, a layout must not pull the list back. Until then the jump is
  // repeated at each Refresh.
  if (list_view_->isLeftToPlayer()) return;
  if (jump_top_index_) return SetSelectItemToTop(jump_top_index_);
  if (jump_left_index_) return SetSelectItemToLeft(jump_left_index_);
  if (jump_pos_) MoveToPos(*jump_pos_);
  if (jump_direction_ == Top) JumpToTop();
  if (jump_direction_ == Right) JumpToRight();
  if (jump_direction_ == Bottom) jumpToBottom();
  if (jump_direction_ == Left) JumpToLeft();
}

void ListView::SetSelectItemToTop(int index) {
  if (index < 1 || items_.empty()) return;
  // Stored before the render is looked up, so a row whose render comes in a later batch is still
  // reached by AutoJump.
  jump_top_index_ = index;
  const Point at = list_view_->getInnerPosition();  // called first, as it places the items
  BaseRender* item = GetItemAt(index);
  if (!item) return;
  const XNode& node = *item->GetView();
  const float top = node.getPosition().y + node.getContentSize().height / 2;
  const float above = index == 1 ? list_view_->getMargin() : list_view_->getItemsInterval() / 2;
  // In a view of 400, a row with its top at 750 and 5 above it gives y = -355, which puts that top
  // 5 below the view's edge.
  list_view_->setInnerPosition({at.x, list_view_->getContentSize().height - top - above});
}

void ListView::MoveItemToLeft(int index, float seconds) {
  if (index < 1 || items_.empty()) return;
  jump_left_index_ = index;
  // Called only because it places the items; their positions below could be outdated otherwise.
  list_view_->getInnerPosition();
  BaseRender* item = GetItemAt(index);
  if (!item) return;
  const XNode& node = *item->GetView();
  list_view_->scrollToX(node.getContentSize().width / 2 - node.getPosition().x, seconds);
}

void ListView::MoveToPos(float position) {
  if (items_.empty()) return;
  jump_pos_ = position;
  if (IsRow()) return list_view_->scrollToX(position, 0);
  // Counts from the top in a column: with a view of 400 and an inner height of 1000, a position of
  // 150 gives y = -450. In a row it is the inner x itself.
  list_view_->scrollToY(list_view_->getContentSize().height - list_view_->getInnerSize().height + position,
                        0);
}

void ListView::SetJumpDirection(std::optional<Direction> direction) {
  jump_direction_ = direction;
  list_view_->setLeftToPlayer(false);
  AutoJump();
}

void ListView::Rewind() {
  // Keeps the place while a chosen row is shown, which IsSelect tells, as a render may have
  // refused the selection.
  if (select_callback_ && cur_select_item_ && cur_select_item_->IsSelect()) return;
  if (jump_direction_) return SetJumpDirection(jump_direction_);
  IsRow() ? JumpToLeft() : JumpToTop();
}

void ListView::ListMove(Node first, Node second, float step) {
  // A positive step raises the inner position, which moves a row towards its start but a column
  // towards its end.
  btn_top_node_ = first.AddClickEventListener(Tie([this, step] { Scroll(step); }));
  btn_bottom_node_ = second.AddClickEventListener(Tie([this, step] { Scroll(-step); }));
  CheckButtonVisible();
}

void ListView::Scroll(float by) {
  const Point at = list_view_->getInnerPosition();
  if (IsRow())
    list_view_->scrollToX(at.x + by, kButtonSeconds);
  else
    list_view_->scrollToY(at.y + by, kButtonSeconds);
  // Counts as a move by the player, or the next Refresh would jump back.
  list_view_->setLeftToPlayer(true);
}

void ListView::CheckButtonVisible() {
  const Size view = list_view_->getContentSize(), inner = list_view_->getInnerSize();
  const Point at = list_view_->getInnerPosition();
  const float place = IsRow() ? at.x : at.y;
  const float last = IsRow() ? view.width - inner.width : view.height - inner.height;
  // The place runs from `last` up to 0, with a tolerance of 1 at both ends. If the content just
  // fits, both are 0 and both buttons are hidden.
  btn_top_node_.SetVisible(place < -1);
  btn_bottom_node_.SetVisible(place > last + 1);
}

void ListView::AddScrollEvent(std::function<void()> call) {
  scroll_callback_ = Tie(std::move(call));
  // Called at once too, so the listener starts from the present position.
  scroll_callback_();
}

// --- at a place of a layout ---

Own<ListView> Panel::CreateListView(const NodeName& place, const NodeName& cell, RenderClass render,
                                    std::optional<AnyCall> select, ScrollDir direction) {
  const Placeholder& at = Ph(place);
  auto list = New<ListView>();
  // The cell's part becomes ui_config, from which NewItem builds each render and CountToFill takes
  // the size.
  auto* view = list->CreateView(
      {at.x, at.y, at.w, at.h, direction, render, ListViewGravity::CenterHorizontal, false, Ph(cell).part});
  PutAt(place, view);
  if (select) list->SetSelectCallBack(std::move(*select));
  return list;
}
