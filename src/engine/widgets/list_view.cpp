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

XNode* XListView::getItem(int index) const {
  return index >= 0 && index < getItemCount() ? items_[size_t(index)] : nullptr;
}

void XListView::addChild(Ref<XNode> child, int z, int tag) {
  if (!child) return;
  XScrollView::addChild(child, z, tag);
  items_.push_back(child);
  Rearrange();
}

void XListView::insertItem(Ref<XNode> item, int index) {
  if (!item) return;
  addChild(item);
  auto place = items_.begin() + std::clamp(index, 0, getItemCount() - 1);
  std::rotate(place, items_.end() - 1, items_.end());
}

void XListView::removeItem(int index, bool cleanup) {
  if (XNode* item = getItem(index)) removeChild(item, cleanup);
}

void XListView::OnChildRemoved(XNode* child) {
  std::erase(items_, child);
  Rearrange();
}

void XListView::layoutNow() {
  Rearrange();
  Inner();
}

void XListView::Arrange() {
  arranged_ = true;
  const bool across = getDirection() == ScrollDir::Horizontal;
  const Size view = getContentSize();
  auto length = [across](Size size) { return across ? size.width : size.height; };
  float total = 2 * margin_ + interval_ * float(std::max(getItemCount() - 1, 0));
  for (XNode* item : items_) total += length(item->getContentSize());
  if (total < length(view) + 0.5f) total = 0;  // rounding must not leave something to scroll

  ResizeInner(across ? Size{total, 0} : Size{0, total}, true);

  const Size size = Inner().getContentSize();
  float from = margin_;
  for (XNode* item : items_) {
    const Size own = item->getContentSize();
    const Point anchor = item->getAnchorPoint();
    const float share = Share();
    Point corner = across ? Point{from, (size.height - own.height) * share}
                          : Point{(size.width - own.width) * share, size.height - from - own.height};
    item->setPosition(corner + Point{own.width * anchor.x, own.height * anchor.y});
    from += length(own) + interval_;
  }
}

// Of the room across the list's direction, the part that lies before an item.
float XListView::Share() const {
  switch (gravity_) {
    case ListViewGravity::Left:
      return getDirection() == ScrollDir::Horizontal ? 0.5f : 0;
    case ListViewGravity::Right:
      return getDirection() == ScrollDir::Horizontal ? 0.5f : 1;
    case ListViewGravity::Top:
      return getDirection() == ScrollDir::Horizontal ? 1 : 0.5f;
    case ListViewGravity::Bottom:
      return getDirection() == ScrollDir::Horizontal ? 0 : 0.5f;
    default:
      return 0.5f;
  }
}

void XListView::Step(float elapsed) {
  Inner();
  if (std::exchange(arranged_, false)) Tell(XuiListEventType::Refresh, -1);
  XScrollView::Step(elapsed);
}

void XListView::Tell(XuiListEventType event, int index) {
  if (!listener_) return;
  auto listener = listener_;
  Guard(listener, this, event, index);
}

int XListView::IndexOf(const XNode* item) const {
  auto found = std::find(items_.begin(), items_.end(), item);
  return found == items_.end() ? -1 : int(found - items_.begin());
}

// Where items overlap, the one that is drawn on top.
XNode* XListView::ItemAt(Point world) {
  XNode& inner = Inner();
  const Point place = inner.convertToNodeSpace(world);
  auto& drawn = inner.getChildren();
  for (auto item = drawn.rbegin(); item != drawn.rend(); ++item) {
    const Size size = (*item)->getContentSize();
    const Point p = (*item)->getLocalTransform().Inverse().Apply(place);
    if ((*item)->isVisible() && Rect{0, 0, size.width, size.height}.Contains(p)) return *item;
  }
  return nullptr;
}

void XListView::OnFinger(const Touch& touch, XuiTouchEventType kind) {
  if (kind == XuiTouchEventType::Began) {
    pressed_ = IsTap() ? ItemAt(touch.location) : nullptr;
    if (pressed_) Tell(XuiListEventType::Began, IndexOf(pressed_.get()));
    return;
  }
  if (!pressed_ || (kind == XuiTouchEventType::Moved && IsTap())) return;
  const bool chosen = kind == XuiTouchEventType::Ended && IsTap() && pressed_ == ItemAt(touch.location);
  const int index = IndexOf(pressed_.get());
  pressed_ = nullptr;
  if (index >= 0) Tell(chosen ? XuiListEventType::Ended : XuiListEventType::Canceled, index);
}
