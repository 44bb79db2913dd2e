/*
 * Lays out the tabs like Tabbar, then makes the inner area of the scroll view as long as the
 * visible ones.
 */
#include "ui/list/scroll_tabbar.h"

ScrollTabbar::ScrollTabbar() {
  end_select = true;
  space_interval_V = 10;
}

void ScrollTabbar::Attach(Node parent, float x, float y, int z) {
  Tabbar::Attach(parent, x, y, z);
  scroll_view_ = parent.As<XScrollView>();
  off_y_ = y;
}

void ScrollTabbar::UpdatePosition() {
  Tabbar::UpdatePosition();
  if (scroll_view_ && GetCount() > 0) {
    const Size size = scroll_view_->getContentSize();
    if (is_vertical) {
      scroll_view_->setInnerSize(size.width, GetLength());
      // Tabs of a column stand at negative y, so their origin has to be at the top of the inner
      // area.
      view->setPositionY(scroll_view_->getInnerSize().height + off_y_);
      scroll_view_->jumpToTop();
    } else {
      scroll_view_->setInnerSize(GetLength(), size.height);
      view->setPositionX(0);
      scroll_view_->jumpToLeft();
    }
  }
  posCallback_();
}
