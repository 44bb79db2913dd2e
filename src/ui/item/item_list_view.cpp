#include "ui/item/item_list_view.h"

#include "ui/xui.h"

XLayout* ItemListView::Create(float x, float y, float width, float height, RenderClass cell_class) {
  if (list_view) return nullptr;
  cellClass = cell_class;
  list_view = XUI::CreateLayout(x, y, width, height);
  SetData(data_list);
  return list_view;
}

void ItemListView::Delete() {
  items.clear();
  if (list_view) list_view->removeFromParent();
  Object::Delete();
}

void ItemListView::SetData(const Value& list) {
  data_list = list;
  if (!list_view) return;
  const size_t count = data_list.Count();
  CreateItems(count);
  Arrange();
  for (size_t i = 0; i < items.size(); ++i) {
    items[i]->SetVisible(i < count);
    items[i]->SetData(data_list[i + 1]);
  }
}

void ItemListView::CreateItems(size_t count) {
  while (items.size() < count) {
    auto cell = ItemCell::OfClass(cellClass);
    cell->SetAnchorPoint(0, 0);
    cell->SetScale(cellScale);
    list_view->addChild(cell->GetView(), 1);
    items.push_back(std::move(cell));
  }
}

void ItemListView::SetItemsInterval(float pixels) {
  interval = pixels;
  Arrange();
}

void ItemListView::SetCenter(bool center, float gap) {
  is_auto_center = center;
  center_interval = gap;
  Arrange();
}

// Of those from the left, too many for their place stand closer, and then become smaller.
void ItemListView::Arrange() {
  const size_t count = data_list.Count();
  if (!count || !list_view) return;
  const float width = list_view->getContentSize().width, gaps = float(count - 1);
  constexpr float kLeastGap = 4, kLeastScale = 0.6f;
  float scale = cellScale;
  if (!is_auto_center)
    scale *= std::clamp((width - kLeastGap * gaps) / (ItemCell::SIZE * cellScale * float(count)), kLeastScale,
                        1.f);
  const float cell = ItemCell::SIZE * scale, room = width - cell * float(count);  // between and beside them
  float x = 0, gap = gaps && interval > kLeastGap ? std::clamp(room / gaps, kLeastGap, interval) : interval;
  if (is_auto_center) {
    gap = center_interval || count == 1 ? center_interval : std::max(room / gaps, 0.f);
    x = center_interval ? (room - gap * gaps) / 2 : std::min(room / 2, 0.f);
  }
  for (size_t i = 0; i < count; ++i, x += cell + gap) {
    items[i]->SetScale(scale);
    items[i]->SetPosition(x, (ItemCell::SIZE * cellScale - cell) / 2);
  }
}

Own<ItemListView> Panel::CreateItemListView(const NodeName& place, RenderClass cell) {
  auto list = New<ItemListView>();
  PutAt(place, list->Create(0, 0, Ph(place).w, Ph(place).h, cell ? cell : ClassOf<ItemCell>()));
  return list;
}

Own<ItemListView> Panel::CreateItemRow(const NodeName& place, float gap) {
  auto list = CreateItemListView(place);
  list->SetCenter(true, gap);
  return list;
}
