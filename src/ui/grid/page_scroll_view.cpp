#include "ui/grid/page_scroll_view.h"

static constexpr float kTurnSeconds = 0.2f;

XLayout* PageScrollView::CreateView(const Config& config) {
  config_ = config;
  view = XLayout::create(config.w, config.h);
  view->setPosition(config.x, config.y);
  view->setClippingEnabled(true);
  view->setTouchEnabled(true);
  view->addTouchEventListener(
      Tie([this](XWidget*, XuiTouchEventType kind, const Touch& touch) { OnTouch(kind, touch); }));
  view->scheduleUpdate(Tie([this](float elapsed) { Glide(elapsed); }));
  return view;
}

void PageScrollView::Delete() {
  items.clear();
  if (view) view->removeFromParent();
  Object::Delete();
}

void PageScrollView::SetDataList(const Value& rows) {
  data_list = rows;
  const size_t count = rows.Count();
  items.resize(std::min(items.size(), count));
  while (items.size() < count) {
    items.push_back(config_.itemRender());
    items.back()->SetUiConfig(config_.ui_config);
    view->addChild(items.back()->GetView());
  }
  for (size_t i = 0; i < count; ++i) {
    items[i]->SetIndex(int(i) + 1);
    items[i]->SetData(rows[i + 1]);
  }
  const int page = std::clamp(cur_select_index, std::min(1, int(count)), int(count));
  place_ = float(page);
  middle_ = GetRest(place_);
  left_ = 0;
  Arrange();
  if (page != cur_select_index) SelectIndex(page);
}

BaseRender* PageScrollView::GetItemAt(int page) const {
  return page >= 1 && page <= int(items.size()) ? items[size_t(page) - 1].get() : nullptr;
}

// --- how the pages stand ---

float PageScrollView::GetPageSize() const {
  return float(config_.ui_config[config_.direction == ScrollDir::Horizontal ? "w" : "h"].Num());
}

float PageScrollView::GetRest(float page) const {
  return ((page - 1) * config_.item_scale + 0.5f) * GetPageSize();
}

void PageScrollView::Arrange() {
  const Size size = view->getContentSize();
  const bool across = config_.direction == ScrollDir::Horizontal;
  float edge = (across ? size.width : size.height) / 2 - middle_;
  for (auto& item : items) {
    const float far = std::min(std::fabs(float(item->GetIndex()) - place_), 1.f);
    const float scale = 1 - far * (1 - config_.item_scale), length = scale * GetPageSize();
    const float at = edge + length / 2;
    edge += length;
    item->SetScale(scale);
    across ? item->SetPosition(at, size.height / 2) : item->SetPosition(size.width / 2, size.height - at);
  }
}

// --- turning them ---

void PageScrollView::OnTouch(XuiTouchEventType kind, const Touch& touch) {
  if (!cur_select_index) return;
  if (kind == XuiTouchEventType::Began) return Glide(left_);  // the turn that goes on is over
  const float page = GetPageSize(), waiting = page * config_.item_scale;
  const Point start = view->convertToNodeSpace(touch.start);
  const float way = Along(view->convertToNodeSpace(touch.location) - start);
  const Size size = view->getContentSize();
  const float from_middle = Along(start - Point{size.width / 2, size.height / 2});
  const bool beside = is_click_change_ && std::fabs(from_middle) > page / 2;
  if (kind == XuiTouchEventType::Moved) {
    const int next = cur_select_index + (way < 0 ? 1 : -1);
    if (beside || !GetItemAt(next)) return;
    place_ = float(cur_select_index) - std::clamp(way / (page + waiting), -1.f, 1.f);
    middle_ = GetRest(float(cur_select_index)) - std::clamp(way, -waiting, waiting);
    return Arrange();
  }
  const float turn = beside ? (kind == XuiTouchEventType::Ended ? -from_middle : 0) : way;
  const int by = std::fabs(turn) <= page / 4 ? 0 : turn < 0 ? 1 : -1;
  ScrollToPage(GetItemAt(cur_select_index + by) ? cur_select_index + by : cur_select_index);
}

void PageScrollView::ScrollToPage(int page) {
  if (!GetItemAt(page)) return;
  scroll_to_index = page;
  left_ = kTurnSeconds;
}

void PageScrollView::JumpToPage(int page) {
  ScrollToPage(page);
  Glide(left_);
}

void PageScrollView::Glide(float elapsed) {
  if (left_ <= 0) return;
  const float share = std::min(elapsed / left_, 1.f);
  left_ -= elapsed;
  const float to = float(scroll_to_index);
  place_ = std::lerp(place_, to, share);
  middle_ = std::lerp(middle_, GetRest(to), share);
  Arrange();
  if (left_ <= 0 && scroll_to_index != cur_select_index) SelectIndex(scroll_to_index);
}

void PageScrollView::SelectIndex(int page) {
  if (BaseRender* old = GetItemAt(cur_select_index)) old->SetSelect(false);
  cur_select_index = page;
  BaseRender* item = GetItemAt(page);
  if (!item) return;
  item->SetSelect(true);
  select_callback({page, item->GetData()});
}
