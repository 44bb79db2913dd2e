/*
 * Keeps a list at rest on whole pages: PositionOf and PlaceOf convert between a page and the
 * position of the inner area, and swipes and the wheel become timed scrolls to such a position.
 * This needs the list's margin and interval to stay 0, as PositionOf counts page lengths only.
 * Step reports a new page once nothing moves.
 */
#include "engine/widgets/page_view.h"

#include "engine/base/guard.h"

namespace {
constexpr float kTurn = 0.25f;    // seconds to turn a page
constexpr float kReach = 0.2f;    // seconds of the finger's speed that count towards the next page
constexpr float kEnough = 0.25f;  // of a page: shorter drags don't turn it
}  // namespace

float XPageView::GetPageLength() const {
  const Size view = getContentSize();
  return std::max(IsAcross() ? view.width : view.height, 1.0f);
}

void XPageView::Arrange() {
  const Size view = getContentSize();
  const Size size = IsAcross() ? Size{GetPageLength(), view.height} : Size{view.width, GetPageLength()};
  // Sized before XListView::Arrange, which measures the pages to place them.
  for (int page = 0; page < getPageCount(); ++page)
    if (getPage(page)->getContentSize() != size) getPage(page)->setContentWH(size.width, size.height);
  XListView::Arrange();
}

Point XPageView::PositionOf(int page) {
  const float way = GetPageLength() * float(page);
  if (IsAcross()) return {-way, 0};
  // In a view 400 high, three pages lie at -800, -400 and 0.
  return {0, getContentSize().height - getInnerSize().height + way};
}

float XPageView::PlaceOf(Point inner) {
  const Point way = inner - PositionOf(0);
  return (IsAcross() ? -way.x : way.y) / GetPageLength();
}

int XPageView::PageAt(float place) const {
  return std::clamp(int(std::lround(place)), 0, std::max(getPageCount() - 1, 0));
}

void XPageView::scrollToPage(int page) {
  if (getPage(page)) ScrollTo(PositionOf(page), kTurn, Ease::Out);
}

void XPageView::jumpToPage(int page) {
  if (getPage(page)) setInnerPosition(PositionOf(page));
}

void XPageView::OnFinger(const Touch& touch, XuiTouchEventType kind) {
  if (kind == XuiTouchEventType::Began) touched_ = PageAt(getPlace());
  XListView::OnFinger(touch, kind);
}

void XPageView::Released(Point speed) {
  // Dragged 60 to the left at 300 a second in a view 400 wide: 60 + 300 * 0.2 = 120 is 0.3 of a
  // page, enough to turn it.
  const float way = PlaceOf(getInnerPosition() + speed * kReach) - float(touched_);
  const int next = way > kEnough ? 1 : way < -kEnough ? -1 : 0;  // one page a swipe
  scrollToPage(PageAt(float(touched_ + next)));
}

void XPageView::OnWheel(Point way) {
  const bool on = IsAcross() ? way.x < 0 : way.y > 0;
  // Counts from the nearest page, not from the target of a running turn. Past either end
  // scrollToPage does nothing.
  scrollToPage(PageAt(getPlace()) + (on ? 1 : -1));
}

void XPageView::Step(float elapsed) {
  XListView::Step(elapsed);
  if (IsMoving()) return;
  const int page = PageAt(getPlace());
  if (page == shown_) return;
  shown_ = page;
  if (!listener_) return;
  auto listener = listener_;
  Guard(listener, this, page);
}
