/*
 * Adds to a list what entries in a grid need: selection by an entry's own click, and a jump that
 * brings a line to the top.
 */
#include "ui/grid/grid_scroll.h"

Own<BaseRender> GridScroll::NewItem() {
  auto item = ListView::NewItem();
  item->SetClickCallBack(Tie([this](int index) { SelectIndex(index); }));
  return item;
}

void GridScroll::SelectItemByIndex(int index) {
  // An index without an entry changes nothing.
  if (GetItemAt(index)) SelectIndex(index);
}

void GridScroll::JumpToVerticalIndex(int index) {
  BaseRender* item = GetItemAt(index);
  if (!item) return;
  const Point at = GetView()->getInnerPosition();  // first, since it places the items
  // The entry's position is taken as the middle of its line, so half a line more gives the upper
  // edge. With lines of 118, an entry at 541 has its edge at 600; in contents 1000 high the inner
  // position becomes 400.
  const float top = item->GetView()->getPosition().y + GetView()->getLineLength() / 2;
  GetView()->setInnerPosition({at.x, GetView()->getContentSize().height - top});
}

Own<GridScroll> Panel::CreateGridScroll(const NodeName& place, std::optional<NodeName> cell,
                                        RenderClass render, int line_count, float line_dis,
                                        std::optional<AnyCall> select, ScrollDir direction) {
  const Placeholder& at = Ph(place);
  auto grid = New<GridScroll>();
  PutAt(place, grid->CreateView({.width = at.w,
                                 .height = at.h,
                                 .direction = direction,
                                 .itemRender = render,
                                 .ui_config = cell ? Ph(*cell).part : Value(),
                                 .line_count = line_count,
                                 .line_dis = line_dis}));
  if (select) grid->SetSelectCallBack(std::move(*select));
  return grid;
}
