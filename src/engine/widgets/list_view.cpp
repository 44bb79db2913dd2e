/*
 * Lays children out along the scroll direction, one after another by their lengths or as a grid of
 * equal lines, and turns touches into item events. Changes only mark the layout as stale through
 * Rearrange; the next Step, or an earlier call of Inner(), runs Arrange. The inner area holds the
 * children while items_ holds their order in the list, so Insert and OnChildRemoved must keep the
 * two in step. Arrange also sets arranged_, from which Step sends one Refresh.
 */
#include "engine/widgets/list_view.h"

#include "engine/base/guard.h"

void XListView::setGravity(ListViewGravity gravity) {
  gravity_ = gravity;
  Rearrange();
}

void XListView::setMargin(float margin) {
  margin_ = margin;
  Rearrange();
}

void XListView::setItemsInterval(float interval) {
  interval_ = interval;
  Rearrange();
}

void XListView::setLines(int items_in_line, float length) {
  items_in_line_ = items_in_line;
  line_length_ = length;
  Rearrange();
}

XNode* XListView::getItem(int index) const {
  return index >= 0 && index < getItemCount() ? items_[size_t(index)] : nullptr;
}

void XListView::Insert(Ref<XNode> item, int index, int z, int tag) {
  if (!item) return;
  Ref<XNode> self = this;
  XScrollView::addChild(item, z, tag);
  if (!Holds(*item)) return;  // refused, or removed by a handler
  items_.insert(items_.begin() + std::clamp(index, 0, getItemCount()), item);
  Rearrange();
}

void XListView::removeItem(int index, bool cleanup) {
  if (XNode* item = getItem(index)) removeChild(item, cleanup);
}

void XListView::OnChildRemoved(XNode* child) {
  std::erase(items_, child);
  // Arrange passes over a cleared place when it looks for the item to hold still, and takes the
  // next visible one.
  const auto place = std::ranges::find(places_, child, &Place::item);
  if (place != places_.end()) place->item = nullptr;  // it may come back elsewhere
  Rearrange();
}

void XListView::layoutNow() {
  Rearrange();
  Inner();
}

// The y axis points up. At the top of a vertical list, a view of 400 over an area of 1000 has the
// area at -600, and 1000 - 600 - 400 gives 0.
float XListView::GetHidden() {
  const Point at = getInnerPosition();
  return getDirection() == ScrollDir::Horizontal ? -at.x
                                                 : getInnerSize().height + at.y - getContentSize().height;
}

void XListView::Arrange() {
  arranged_ = true;
  if (items_in_line_ > 0) return ArrangeLines();
  const bool across = getDirection() == ScrollDir::Horizontal;
  auto length = [across](Size size) { return across ? size.width : size.height; };
  // Unless the list is at its start, the first visible item stays in place when items before it change.
  const float hidden = GetHidden();
  auto seen = std::find_if(places_.begin(), places_.end(), [&](const Place& place) {
    return hidden >= 1 && place.to > hidden && place.item;
  });
  // A copy, because places_ is cleared below. If nothing was found, its null item matches none of
  // items_.
  const Place first = seen == places_.end() ? Place() : *seen;
  float total = 2 * margin_ + interval_ * float(std::max(getItemCount() - 1, 0));
  for (XNode* item : items_) total += length(item->getContentSize());
  if (total < length(getContentSize()) + 0.5f) total = 0;  // rounding must not leave something to scroll
  ResizeInner(across ? Size{total, 0} : Size{0, total}, true);

  float share = 0.5f;  // of the free room across the list, before the item
  if (gravity_ == (across ? ListViewGravity::Bottom : ListViewGravity::Left)) share = 0;
  if (gravity_ == (across ? ListViewGravity::Top : ListViewGravity::Right)) share = 1;
  const Size room = getInnerSize();
  float from = margin_, moved = 0;
  places_.clear();
  for (XNode* item : items_) {
    const Size size = item->getContentSize();
    const Point anchor = item->getAnchorPoint();
    const Point corner = across ? Point{from, (room.height - size.height) * share}
                                : Point{(room.width - size.width) * share, room.height - from - size.height};
    item->setPosition(corner + Point{size.width * anchor.x, size.height * anchor.y});
    // Say 100 was hidden and this item began at 80. With 50 inserted before it, it begins at 130,
    // so moved is 100 + 130 - 80 - 100 = 50, and the item again reaches 20 over the edge.
    if (item == first.item) moved = hidden + from - first.from - GetHidden();
    places_.push_back({item, from, from + length(size)});
    from += length(size) + interval_;
  }
  if (moved != 0) Shift(across ? Point{-moved, 0} : Point{0, moved});
}

void XListView::ArrangeLines() {
  const bool across = getDirection() == ScrollDir::Horizontal;
  const int lines = (getItemCount() + items_in_line_ - 1) / items_in_line_;
  const float total = 2 * margin_ + float(lines) * line_length_;
  ResizeInner(across ? Size{total, 0} : Size{0, total}, true);
  const Size room = getInnerSize();
  const float share = (across ? room.height : room.width) / float(items_in_line_);
  for (int i = 0; i < getItemCount(); ++i) {
    const float along = margin_ + (float(i / items_in_line_) + 0.5f) * line_length_;
    const float aside = (float(i % items_in_line_) + 0.5f) * share;
    const Point middle = across ? Point{along, room.height - aside} : Point{aside, room.height - along};
    const Size size = items_[size_t(i)]->getContentSize();
    const Point anchor = items_[size_t(i)]->getAnchorPoint() - Point{0.5f, 0.5f};
    items_[size_t(i)]->setPosition(middle + Point{size.width * anchor.x, size.height * anchor.y});
  }
}

void XListView::Step(float elapsed) {
  Inner();
  // The flag is cleared before the listener runs, so a layout that the listener causes gets its
  // own Refresh.
  if (std::exchange(arranged_, false)) Tell(XuiListEventType::Refresh, -1);
  XScrollView::Step(elapsed);
}

void XListView::Tell(XuiListEventType event, int index) {
  if (!listener_) return;
  // The copy keeps the function alive if it replaces the listener while it runs.
  auto listener = listener_;
  Guard(listener, this, event, index);
}

int XListView::IndexOf(const XNode* item) const {
  auto found = std::find(items_.begin(), items_.end(), item);
  return found == items_.end() ? -1 : int(found - items_.begin());
}

// Where items overlap, the one that is drawn on top.
XNode* XListView::ItemAt(Point world) {
  auto& drawn = Inner().getChildren();
  auto found = std::find_if(drawn.rbegin(), drawn.rend(),
                            [&](auto& item) { return item->isVisible() && item->HitTest(world); });
  return found == drawn.rend() ? nullptr : found->get();
}

void XListView::OnFinger(const Touch& touch, XuiTouchEventType kind) {
  if (kind == XuiTouchEventType::Began) {
    pressed_ = IsTap() ? ItemAt(touch.location) : nullptr;
    if (pressed_) Tell(XuiListEventType::Began, IndexOf(pressed_.get()));
    return;
  }
  // Small moves leave the press as it is; the first move that is no longer a tap ends it with
  // Canceled.
  if (!pressed_ || (kind == XuiTouchEventType::Moved && IsTap())) return;
  const bool chosen = kind == XuiTouchEventType::Ended && IsTap() && pressed_ == ItemAt(touch.location);
  // Looked up again, since items may have come or gone during the touch. -1 sends nothing.
  const int index = IndexOf(pressed_.get());
  pressed_ = nullptr;
  if (index >= 0) Tell(chosen ? XuiListEventType::Ended : XuiListEventType::Canceled, index);
}
