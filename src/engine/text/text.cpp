/*
 * Shows a text of one style in a box whose sides are given or follow from the text. Every setter
 * that alters the look ends in Changed, which drops the arranged lines and makes new ones at once
 * only if a side is open. Otherwise Draw or getTextBox arranges them when needed.
 */
#include "engine/text/text.h"

#include "engine/engine.h"
#include "engine/text/fonts.h"

float XTextWidget::getBaseline() const {
  // A text of 24 in a node 40 high gives 0, and a rich text then centres the node in its line like
  // a picture.
  return layout_.GetSize().height == getContentSize().height ? layout_.GetBaseline() : 0;
}

Rect XTextWidget::GetTextBox(RichHAlignment horizontal, RichVAlignment vertical) const {
  const Size size = layout_.GetSize();
  const Point corner = layout_.GetCorner(getContentSize(), horizontal, vertical);
  // The corner is the upper left one, while a Rect starts at its lower edge. Text 24 high in the
  // middle of a node 100 high has its corner at 62 and its box from 38 to 62.
  return {corner.x, corner.y - size.height, size.width, size.height};
}

Ref<XText> XText::create(const std::string& text, const std::string& font, float size, Size dimensions,
                         RichHAlignment horizontal, RichVAlignment vertical) {
  auto made = Make<XText>();
  made->text_ = text;
  made->style_.font = &Engine::Get<Fonts>().Get(font);
  made->style_.size = size;
  made->dimensions_ = dimensions;
  made->horizontal_ = horizontal;
  made->vertical_ = vertical;
  made->Changed();
  return made;
}

void XText::setString(const std::string& text) {
  // Set before the comparison, so that writing the same text again counts as written too.
  written_ = true;
  if (text == text_) return;
  text_ = text;
  Changed();
}

void XText::setFontName(const std::string& font) {
  style_.font = &Engine::Get<Fonts>().Get(font);
  Changed();
}

void XText::setFontSize(float size) {
  style_.size = size;
  Changed();
}

void XText::enableOutline(Color4B color, float width) {
  style_.outline_color = color;
  style_.outline = width;
  Changed();
}

void XText::setUnderline(bool underline) {
  style_.underline = underline;
  Changed();
}

void XText::setAlignment(RichHAlignment horizontal, RichVAlignment vertical) {
  horizontal_ = horizontal;
  vertical_ = vertical;
  Changed();
}

void XText::setContentWH(float width, float height) {
  dimensions_ = {width, height};
  Changed();
}

// The lines are only laid out at once if the node's size depends on them, else when they are drawn.
void XText::Changed() {
  arranged_ = false;
  if (dimensions_.width > 0 && dimensions_.height > 0) {
    // The base class's method, as the one of this class would call Changed again without end.
    XWidget::setContentWH(dimensions_.width, dimensions_.height);
  } else {
    Arrange();
  }
}

void XText::Arrange() {
  arranged_ = true;
  layout_.Clear();
  layout_.AddText(text_, style_);
  // In a box that is too low for two lines the text stays on one, so that it doesn't cover the nodes below.
  bool one_line = dimensions_.height > 0 && dimensions_.height < 2 * Font::GetLineHeight(style_.size);
  // At size 30 a line is 36 high, so a text in a box lower than 72 isn't wrapped, even if it gets
  // wider than the box.
  layout_.Arrange(one_line ? 0 : dimensions_.width, 0, horizontal_);
  Size size = layout_.GetSize();
  XWidget::setContentWH(dimensions_.width > 0 ? dimensions_.width : size.width,
                        dimensions_.height > 0 ? dimensions_.height : size.height);
}

Rect XText::getTextBox() {
  if (!arranged_) Arrange();
  return GetTextBox(horizontal_, vertical_);
}

void XText::Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) {
  // Kept before the base class goes on, as Draw finds a colour in the canvas that includes the
  // node's own.
  outer_ = color;
  XWidget::Visit(canvas, parent, color, mode);
}

void XText::Draw(Canvas& canvas) {
  if (!arranged_) Arrange();
  // Only the opacity is taken from the canvas, so that the outline fades together with the text.
  outer_.a = canvas.color.a;
  layout_.Draw(canvas, layout_.GetCorner(getContentSize(), horizontal_, vertical_), outer_);
}
