/*
 * Shows a list of rows as item cells, which it reuses and adds to only when the list grows.
 * SetData stores the rows and, once Create has made the layout, creates cells, arranges them and
 * hands out the rows. Arrange indexes the cells by the number of rows, so CreateItems must run
 * before it.
 */
#include "ui/item/item_list_view.h"

#include "ui/xui.h"

XLayout* ItemListView::Create(float x, float y, float width, float height, RenderClass cell_class) {
  // A second call changes nothing and returns null. Rows given before the first call were kept,
  // and SetData lays them out below.
  if (list_view_) return nullptr;
  cellClass_ = cell_class;
  list_view_ = XUI::CreateLayout(x, y, width, height);
  SetData(data_list_);
  return list_view_;
}

void ItemListView::Delete() {
  items_.clear();
  if (list_view_) list_view_->removeFromParent();
  Object::Delete();
}

void ItemListView::SetData(const Value& list) {
  data_list_ = list;
  if (!list_view_) return;
  const size_t count = data_list_.Count();
  CreateItems(count);
  Arrange();
  for (size_t i = 0; i < items_.size(); ++i) {
    items_[i]->SetVisible(i < count);
    // Rows count from 1. Surplus cells are hidden, not removed.
    items_[i]->SetData(data_list_[i + 1]);
  }
}

void ItemListView::CreateItems(size_t count) {
  while (items_.size() < count) {
    auto cell = ItemCell::OfClass(cellClass_);
    cell->SetAnchorPoint(0, 0);
    cell->SetScale(cellScale_);
    list_view_->addChild(cell->GetView(), 1);
    items_.push_back(std::move(cell));
  }
}

void ItemListView::SetItemsInterval(float pixels) {
  interval_ = pixels;
  Arrange();
}

void ItemListView::SetCenter(bool center, float gap) {
  is_auto_center_ = center;
  center_interval_ = gap;
  Arrange();
}

// Cells that don't fit move closer together, and then get smaller. Centred ones do so only in rows that stay inside.
void ItemListView::Arrange() {
  const size_t count = data_list_.Count();
  if (!count || !list_view_) return;
  const float width = list_view_->getContentSize().width, gaps = float(count - 1);
  constexpr float kLeastGap = 4, kLeastScale = 0.6f;
  const float span = (ItemCell::SIZE * cellScale_ + center_interval_) * float(count) - center_interval_;
  const bool is_centred = is_auto_center_ && (span <= width || !keeps_inside_);
  float scale = cellScale_;
  if (!is_centred) {
    // In a width of 600, ten cells of 80 give (600 - 36) / 800 = 0.705 and shrink; in 400 it is
    // 0.455, too small, so they go into lines.
    const float fits = (width - kLeastGap * gaps) / (ItemCell::SIZE * cellScale_ * float(count));
    if (fits < kLeastScale) return ArrangeLines();
    scale *= std::min(fits, 1.f);
  }
  const float cell = ItemCell::SIZE * scale, room = width - cell * float(count);  // between and beside them
  // The test of `gaps` avoids dividing by zero for a single cell, and interval_ > kLeastGap keeps
  // the bounds of clamp in order.
  float x = 0,
        gap = gaps && interval_ > kLeastGap ? std::clamp(room / gaps, kLeastGap, interval_) : interval_;
  // Three cells of 80 in 300 with a gap of 10 leave a room of 60 and start at 20. If no gap is set
  // and they are too wide, x gets negative and they stick out equally on both sides.
  if (is_centred) {
    gap = center_interval_ || count == 1 ? center_interval_ : std::max(room / gaps, 0.f);
    x = center_interval_ ? (room - gap * gaps) / 2 : std::min(room / 2, 0.f);
  }
  for (size_t i = 0; i < count; ++i, x += cell + gap) {
    items_[i]->SetScale(scale);
    items_[i]->SetPosition(x, (ItemCell::SIZE * cellScale_ - cell) / 2);
  }
}

// Very many cells stand in as many lines as make them largest.
void ItemListView::ArrangeLines() {
  constexpr float kGap = 4;
  const Size place = list_view_->getContentSize();
  const int count = int(data_list_.Count());
  int columns = count;
  float cell = 0;
  // Twenty cells in 400 by 170: three lines of seven allow 53.7, against 36.4 with two lines and
  // 39.5 with four. On a tie the fewer lines win.
  for (int lines = 1; lines <= count; ++lines) {
    const int in_line = (count + lines - 1) / lines;
    const float fits = std::min({(place.width + kGap) / float(in_line) - kGap,
                                 (place.height + kGap) / float(lines) - kGap, ItemCell::SIZE * cellScale_});
    if (fits > cell) cell = fits, columns = in_line;
  }
  // Lines are counted anew from the columns, as not all may be filled: nine cells tried in four
  // lines give three columns and so only three lines.
  const float step = cell + kGap, top = (place.height + step * float((count - 1) / columns + 1) - kGap) / 2;
  for (int i = 0; i < count; ++i) {
    items_[size_t(i)]->SetScale(cell / ItemCell::SIZE);
    items_[size_t(i)]->SetPosition(step * float(i % columns), top - cell - step * float(i / columns));
  }
}

Own<ItemListView> Panel::CreateItemListView(const NodeName& place, RenderClass cell) {
  auto list = New<ItemListView>();
  PutAt(place, list->Create(0, 0, Ph(place).w, Ph(place).h, cell ? cell : ClassOf<ItemCell>()));
  return list;
}

// The gap is given twice: SetCenter's is for a row that fits, SetItemsInterval's for one that is
// too long, where it may shrink to 4.
Own<ItemListView> Panel::CreateItemRow(const NodeName& place, float gap) {
  auto list = CreateItemListView(place);
  list->SetItemsInterval(gap);
  list->SetCenter(true, gap);
  list->KeepInside();
  return list;
}
