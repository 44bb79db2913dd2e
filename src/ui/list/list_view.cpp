#include "ui/list/list_view.h"

#include <algorithm>

#include "ui/xui.h"

namespace {
constexpr double kBatchDelay = 0.1;     // seconds until more renders are made
constexpr float kButtonSeconds = 0.3f;  // that a step of the buttons takes
}  // namespace

XListView* ListView::CreateView(const Config& config) {
  if (item_render) return nullptr;
  item_render = config.itemRender;
  ui_config = config.ui_config;
  list_view = XUI::CreateListView(config.x, config.y, config.width, config.height, config.direction);
  list_view->setGravity(config.gravity);
  list_view->setBounce(config.bounce);
  list_view->setLines(config.line_count, config.line_dis);
  list_view->addListEventListener(
      Tie([this](XListView*, XuiListEventType event, int index) { OnListEvent(event, index + 1); }));
  list_view->addScrollEventListener(Tie([this](XScrollView*, ScrollEvent) { OnMoved(); }));
  return list_view;
}

void ListView::Delete() {
  RemoveAllItem();
  Object::Delete();
}

void ListView::OnListEvent(XuiListEventType event, int index) {
  if (event == XuiListEventType::Ended) SelectIndex(index);
  if (event == XuiListEventType::Refresh) {
    AutoJump();
    OnMoved();
  }
  if (BaseRender* item = GetItemAt(index)) item->OnListEvent(event);
}

void ListView::OnMoved() {
  DrawNear();
  CheckButtonVisible();
  scroll_callback_();
}

// --- what it shows ---

void ListView::SetDataList(const Value& rows) {
  list_view->setLeftToPlayer(false);
  jump_top_index = jump_left_index = 0;
  jump_pos = {};
  if (!rows || !item_render) return;
  data_list = rows;
  AutoCenter();
  RefreshCurItems();
  RefreshItems();
}

void ListView::RefreshCurItems() {
  const bool all = is_auto_supply || min_show_count > 0;
  Fill(1, all ? GetCount() : std::min(GetCount(), int(data_list.Count())));
}

void ListView::Fill(int from, int to) {
  for (int at = from; at <= to; ++at) {
    BaseRender* item = GetItemAt(at);
    if (!item) return;
    item->SetIndex(at);
    item->SetData(data_list[at]);
  }
}

// Makes as many renders as there are rows, or takes away what is too much.
void ListView::RefreshItems() {
  const int wanted = std::max({int(data_list.Count()), is_auto_supply ? CountToFill() : 0, min_show_count});
  while (drops_at_once && GetCount() > wanted) RemoveAt(GetCount());
  if (delay_timer_) return;
  const int count = GetCount(), missing = wanted - count;
  const int now = std::clamp(missing, -delay_create_count, delay_create_count);
  for (int i = now; i < 0; ++i) RemoveAt(GetCount());
  for (int i = 0; i < now; ++i) AddItem(NewItem());
  Fill(count + 1, GetCount());
  if (now == missing) return;
  delay_timer_ = AddDelayTimer(
      [this] {
        delay_timer_ = 0;
        RefreshItems();
      },
      kBatchDelay);
}

int ListView::CountToFill() const {
  const Size size = list_view->getContentSize();
  const float length = IsRow() ? size.width : size.height;
  const float item = float(ui_config[IsRow() ? "w" : "h"].Num());
  if (item <= 0) return 0;
  const float gaps = (std::ceil(length / item) - 1) * list_view->getItemsInterval();
  return int(std::ceil((length - gaps) / item));
}

// --- the chosen row ---

void ListView::SetSelectCallBack(AnyCall call) { select_callback = Tie(std::move(call.call)); }
void ListView::SetSelectCheckCallBack(std::function<bool(int, const Value&)> may_select) {
  select_check_callback = Tie(std::move(may_select));
}

void ListView::SelectIndex(int index) {
  BaseRender* item = GetItemAt(index);
  const Value row = item ? item->GetData() : Value();
  if (select_check_callback && !select_check_callback(index, row)) return;
  SetSelectItem(item);
  select_callback({index, row});
}

void ListView::ChangeToIndex(int index) { SetSelectItem(GetItemAt(index)); }

void ListView::SetSelectItem(BaseRender* item) {
  if (cur_select_item == item) return;
  if (cur_select_item) cur_select_item->SetSelect(false);
  cur_select_item = item;
  if (item) item->SetSelect(true);
}

int ListView::GetSelectIndex() const { return cur_select_item ? GetItemIndex(cur_select_item.get()) : 0; }

// --- its renders ---

BaseRender* ListView::GetItemAt(int index) const {
  return index >= 1 && index <= GetCount() ? items[size_t(index) - 1].get() : nullptr;
}

int ListView::GetItemIndex(const BaseRender* item) const {
  auto found = std::find_if(items.begin(), items.end(), [&](auto& one) { return one.get() == item; });
  return found == items.end() ? -1 : int(found - items.begin()) + 1;
}

Own<BaseRender> ListView::NewItem() {
  auto item = item_render();
  item->SetIsUseStepCalc(is_use_step_calc);
  item->SetIsFar(is_use_step_calc);
  if (ui_config) item->SetUiConfig(ui_config);
  return item;
}

void ListView::AddItemAt(Own<BaseRender> item, int index) {
  if (!item) return;
  index = std::clamp(index, 1, GetCount() + 1);
  list_view->insertItem(item->GetView(), index - 1);
  items.insert(items.begin() + index - 1, std::move(item));
}

void ListView::RemoveAt(int index) {
  if (!GetItemAt(index)) return;
  list_view->removeItem(index - 1);
  items.erase(items.begin() + index - 1);
}

void ListView::RemoveAllItem() {
  list_view->removeAllItems();
  items.clear();
}

void ListView::MoveFrontToLast() {
  if (GetCount() < 2) return;
  Own<BaseRender> first = std::move(items.front());
  list_view->removeItem(0, false);
  items.erase(items.begin());
  AddItem(std::move(first));
}

// --- how they stand ---

void ListView::SetMargin(float margin) { list_view->setMargin(oldMargin = margin); }
void ListView::SetItemsInterval(float interval) { list_view->setItemsInterval(oldInterval = interval); }
void ListView::SetGravity(ListViewGravity gravity) { list_view->setGravity(gravity); }

void ListView::SetCenter(bool center, float width, float gap) {
  is_center = center;
  item_width = width;
  forceGap = gap;
  AutoCenter();
}

void ListView::AutoCenter() {
  if (!is_center) {
    list_view->setMargin(oldMargin);
    return list_view->setItemsInterval(oldInterval);
  }
  if (item_width == 0) item_width = float(ui_config["w"].Num());
  const float count = float(data_list.Count());
  const float room = list_view->getContentSize().width - count * item_width;
  const float gap = count < 2 ? 0 : forceGap > 0 ? forceGap : room / (count - 1);
  list_view->setMargin(std::max(0.0f, (room - (count - 1) * gap) / 2));
  list_view->setItemsInterval(gap);
}

// --- scrolling ---

// Up to one length of the view ahead, so that nobody sees them being built; what can be seen comes first.
void ListView::DrawNear() {
  const Size view = list_view->getContentSize(), inner = list_view->getInnerSize();
  const Point at = list_view->getInnerPosition();
  const bool row = IsRow();
  const float length = row ? view.width : view.height;
  const float seen = row ? -at.x : inner.height + at.y - view.height;  // from the list's start
  // The first item that ends (1) or begins (-1) behind this point.
  auto first_behind = [&](float point, float side) {
    return std::partition_point(items.begin(), items.end(), [&](auto& item) {
      const Point middle = item->GetView()->getPosition();
      const Size size = item->GetView()->getContentSize();
      return (row ? middle.x + side * size.width / 2 : inner.height - middle.y + side * size.height / 2) <
             point;
    });
  };
  for (auto& item : near_)
    if (item) item->SetIsFar(true);
  auto from = first_behind(seen - length, 1), first_seen = first_behind(seen, 1);
  near_.clear();
  for (auto item = first_seen; item != first_behind(seen + 2 * length, -1); ++item)
    near_.push_back(item->get());
  for (auto item = from; item != first_seen; ++item) near_.push_back(item->get());
  for (auto& item : near_) item->SetIsFar(false);
}

void ListView::AutoJump() {
  if (list_view->isLeftToPlayer()) return;
  if (jump_top_index) return SetSelectItemToTop(jump_top_index);
  if (jump_left_index) return SetSelectItemToLeft(jump_left_index);
  if (jump_pos) MoveToPos(*jump_pos);
  if (jump_direction == Top) JumpToTop();
  if (jump_direction == Right) JumpToRight();
  if (jump_direction == Bottom) jumpToBottom();
  if (jump_direction == Left) JumpToLeft();
}

void ListView::SetSelectItemToTop(int index) {
  if (index < 1 || items.empty()) return;
  jump_top_index = index;
  const Point at = list_view->getInnerPosition();  // first, since it places the items
  BaseRender* item = GetItemAt(index);
  if (!item) return;
  const XNode& node = *item->GetView();
  const float top = node.getPosition().y + node.getContentSize().height / 2;
  const float above = index == 1 ? list_view->getMargin() : list_view->getItemsInterval() / 2;
  list_view->setInnerPosition({at.x, list_view->getContentSize().height - top - above});
}

void ListView::MoveItemToLeft(int index, float seconds) {
  if (index < 1 || items.empty()) return;
  jump_left_index = index;
  list_view->getInnerPosition();
  BaseRender* item = GetItemAt(index);
  if (!item) return;
  const XNode& node = *item->GetView();
  list_view->scrollToX(node.getContentSize().width / 2 - node.getPosition().x, seconds);
}

void ListView::MoveToPos(float position) {
  if (items.empty()) return;
  jump_pos = position;
  if (IsRow()) return list_view->scrollToX(position, 0);
  list_view->scrollToY(list_view->getContentSize().height - list_view->getInnerSize().height + position, 0);
}

void ListView::SetJumpDirection(std::optional<Direction> direction) {
  jump_direction = direction;
  list_view->setLeftToPlayer(false);
  AutoJump();
}

void ListView::ListMove(Node first, Node second, float step) {
  btn_top_node = first.AddClickEventListener(Tie([this, step] { Scroll(step); }));
  btn_bottom_node = second.AddClickEventListener(Tie([this, step] { Scroll(-step); }));
  CheckButtonVisible();
}

void ListView::Scroll(float by) {
  const Point at = list_view->getInnerPosition();
  if (IsRow())
    list_view->scrollToX(at.x + by, kButtonSeconds);
  else
    list_view->scrollToY(at.y + by, kButtonSeconds);
  list_view->setLeftToPlayer(true);
}

void ListView::CheckButtonVisible() {
  const Size view = list_view->getContentSize(), inner = list_view->getInnerSize();
  const Point at = list_view->getInnerPosition();
  const float place = IsRow() ? at.x : at.y;
  const float last = IsRow() ? view.width - inner.width : view.height - inner.height;
  btn_top_node.SetVisible(place < -1);
  btn_bottom_node.SetVisible(place > last + 1);
}

void ListView::AddScrollEvent(std::function<void()> call) {
  scroll_callback_ = Tie(std::move(call));
  scroll_callback_();
}

// --- at a place of a layout ---

Own<ListView> Panel::CreateListView(const NodeName& place, const NodeName& cell, RenderClass render,
                                    std::optional<AnyCall> select, ScrollDir direction) {
  const Placeholder& at = Ph(place);
  auto list = New<ListView>();
  auto* view = list->CreateView(
      {at.x, at.y, at.w, at.h, direction, render, ListViewGravity::CenterHorizontal, false, Ph(cell).part});
  PutAt(place, view);
  if (select) list->SetSelectCallBack(std::move(*select));
  return list;
}
