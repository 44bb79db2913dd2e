#include "ui/list/scroll_tabbar.h"

ScrollTabbar::ScrollTabbar() {
  end_select = true;
  space_interval_V = 10;
}

void ScrollTabbar::Attach(Node parent, float x, float y, int z) {
  Tabbar::Attach(parent, x, y, z);
  scroll_view = parent.As<XScrollView>();
  off_y = y;
}

void ScrollTabbar::UpdatePosition() {
  Tabbar::UpdatePosition();
  if (scroll_view && GetCount() > 0) {
    const Size size = scroll_view->getContentSize();
    if (is_vertical) {
      scroll_view->setInnerSize(size.width, GetLength());
      view->setPositionY(scroll_view->getInnerSize().height + off_y);
      scroll_view->jumpToTop();
    } else {
      scroll_view->setInnerSize(GetLength(), size.height);
      view->setPositionX(0);
      scroll_view->jumpToLeft();
    }
  }
  posCallback();
}
