/*
 * Sizes a strip and its background around a rich text of at most two lines, and centres both. The
 * children are made once in create, and SetText refits them to its text.
 */
#include "ui/notice/hint_strip.h"

#include "ui/render_unit.h"

namespace {
constexpr float kRoomBeside = 64, kRoomAbove = 8;
constexpr float kStep = 64;  // for few different widths, as the background is painted for each
constexpr size_t kLinesOfHint = 2;
}  // namespace

Ref<HintStrip> HintStrip::create(const std::string& ground, Rect cap) {
  auto made = Make<HintStrip>();
  made->ground_ = XImage::create9Sprite(ground, cap);
  made->text_ = XUI::CreateRichText(0, 0);
  XUI::RichTextAlignAndSpace(*made->text_, 4);
  made->addChild(made->ground_);
  made->addChild(made->text_);
  return made;
}

void FitText(XRichText& text, float most_width, size_t most_lines) {
  text.setIgnoreSize(true);
  text.cutLines(most_lines);
  // Measured without wrapping first, so that a short text keeps its own width. Wrapping makes new
  // lines, hence the second cut below.
  if (text.getLayoutSize().width <= most_width) return;
  text.setIgnoreSize(false);
  text.setContentWH(most_width, 0);
  text.cutLines(most_lines);
  text.setContentWH(most_width, text.getLayoutSize().height);
}

void HintStrip::SetText(const std::string& text, const RichTextUtil::Style& style, Size least) {
  RichTextUtil::ParseRichText(*text_, text, style);
  FitText(*text_, GlobalData::screen_w - 2 * kRoomBeside, kLinesOfHint);
  const Size size = text_->getContentSize();
  // A text 300 wide is rounded up to 320, and the room on both sides makes it 448.
  const float width = std::max(least.width, std::ceil(size.width / kStep) * kStep + 2 * kRoomBeside);
  const float height = std::max(least.height, size.height + 2 * kRoomAbove);
  setContentWH(width, height);
  ground_->setContentWH(width, height);
  ground_->setPosition(width / 2, height / 2);
  text_->setPosition(width / 2, height / 2);
}
