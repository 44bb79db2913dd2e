// A list of pages that always comes to rest on one of them.
#pragma once
#include "engine/widgets/list_view.h"

class XPageView : public XListView {
 public:
  static Ref<XPageView> create(ScrollDir direction = ScrollDir::Horizontal) {
    return Make<XPageView>(direction);
  }
  explicit XPageView(ScrollDir direction) : XListView(direction) { setBounce(true); }
  const char* getKind() const override { return "XPageView"; }

  // Pages are as large as the view. They count from 0; one that doesn't exist changes nothing.
  void pushBackPage(Ref<XNode> page) { pushBackItem(std::move(page)); }
  void removeLastPage() { removeItem(getPageCount() - 1); }
  XNode* getPage(int page) const { return getItem(page); }
  int getPageCount() const { return getItemCount(); }
  float getPlace() { return PlaceOf(getInnerPosition()); }  // 1.5: half way from page 1 to page 2
  void scrollToPage(int page);
  void jumpToPage(int page);

  // Called when the view has come to rest on another page.
  using PageListener = std::function<void(XPageView* view, int page)>;
  void addPageEventListener(PageListener listener) { listener_ = std::move(listener); }

 protected:
  void Arrange() override;
  void OnFinger(const Touch& touch, XuiTouchEventType kind) override;
  void Released(Point speed) override;
  void OnWheel(Point way) override;
  void Step(float elapsed) override;

 private:
  bool IsAcross() const { return getDirection() == ScrollDir::Horizontal; }
  float GetPageLength() const;
  Point PositionOf(int page);
  float PlaceOf(Point inner_position);
  int PageAt(float place) const;

  int shown_ = 0, touched_ = 0;  // page of the last event; page where the drag began
  PageListener listener_;
};
