/*
 * Puts a rich text into a scroll view and, with each new text, fits the inner height to it and
 * returns to the top.
 */
#include "ui/rich_text/scroll_text.h"

ScrollText::ScrollText(float x, float y, float width, float height, float line_space)
    : view_(XUI::CreateScrollView(x, y, width, height)), text_(XUI::CreateRichText(0, height, width)) {
  text_->setAnchorPoint(0, 1);
  text_->setVerticalSpace(line_space);
  view_->addChild(text_);
}

void ScrollText::SetData(const Value& text) {
  constexpr float kBelow = 5;
  Node(text_).ParseRichText(text, 20, COLOR3B::OLIVE);
  // The height is known only after the layout. With 150 of view, a text of 400 gets 405 inside,
  // while one of 60 gets 150 and still starts at the top.
  text_->layoutNow();
  const Size view = view_->getContentSize();
  const float height = std::max(text_->getLayoutSize().height + kBelow, view.height);
  text_->setPosition(0, height);
  view_->setInnerSize(view.width, height);
  view_->jumpToTop();
}
