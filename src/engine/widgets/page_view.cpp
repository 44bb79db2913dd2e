#include "engine/widgets/page_view.h"

#include "engine/base/guard.h"

namespace {
constexpr float kTurn = 0.25f;  // seconds that a page takes
constexpr float kReach = 0.2f;  // seconds of the finger's speed that count towards the next page
}  // namespace

void XPageView::Arrange() {
  const Size view = getContentSize();
  for (int page = 0; page < getPageCount(); ++page)
    if (getPage(page)->getContentSize() != view) getPage(page)->setContentWH(view.width, view.height);
  XListView::Arrange();
}

Point XPageView::PositionOf(int page) {
  const Size view = getContentSize();
  if (getDirection() == ScrollDir::Horizontal) return {-view.width * float(page), 0};
  return {0, view.height * float(page + 1) - getInnerSize().height};
}

int XPageView::PageAt(Point inner) {
  const Point first = PositionOf(0);
  const Size view = getContentSize();
  const bool across = getDirection() == ScrollDir::Horizontal;
  const float page = across ? (first.x - inner.x) / std::max(view.width, 1.0f)
                            : (inner.y - first.y) / std::max(view.height, 1.0f);
  return std::clamp(int(std::lround(page)), 0, std::max(getPageCount() - 1, 0));
}

void XPageView::scrollToPage(int page) {
  if (getPage(page)) ScrollTo(PositionOf(page), kTurn, Ease::Out);
}

void XPageView::jumpToPage(int page) {
  if (getPage(page)) setInnerPosition(PositionOf(page));
}

void XPageView::OnFinger(const Touch& touch, XuiTouchEventType kind) {
  if (kind == XuiTouchEventType::Began) touched_ = PageAt(getInnerPosition());
  XListView::OnFinger(touch, kind);
}

void XPageView::Released(Point speed) {
  const int aim = PageAt(getInnerPosition() + speed * kReach);
  scrollToPage(std::clamp(aim, touched_ - 1, touched_ + 1));  // one page a swipe
}

void XPageView::Step(float elapsed) {
  XListView::Step(elapsed);
  if (IsMoving()) return;
  const int page = PageAt(getInnerPosition());
  if (page == shown_) return;
  shown_ = page;
  if (!listener_) return;
  auto listener = listener_;
  Guard(listener, this, page);
}
