/*
 * Builds attribute lines in a rich text, where pictures and words are appended as elements one
 * after the other, so the order of the calls is the order on the screen.
 */
#include "ui/rich_text/attr_line.h"

namespace {

// All pictures of one call share one box, which is a single element of the text: their positions
// count inside the box, so they can overlap without moving the words.
void AddImages(XRichText& rich, Size box, const std::vector<AttrLine::Image>& images) {
  auto layout = XLayout::create(box.width, box.height);
  for (const auto& [path, x, y, scale, is_grey] : images) {
    auto image = XUI::CreateImageView(x, y, path);
    image->setScale(scale);
    image->setGrey(is_grey);
    layout->addChild(image);
  }
  XUI::RichTextAddElement(rich, layout);
}

}  // namespace

namespace RichTextUtil {

Ref<XRichText> CreateAttrRichCell(const AttrLine& line, Ref<XRichText> rich) {
  constexpr float kImageWidth = 20, kBullet = 22;
  if (!rich) {
    rich = XUI::CreateRichText(0, 0, AttrLine::LINE_WIDTH);
    rich->setAnchorPoint(0, 0);
  }
  if (line.img) AddImages(*rich, {kImageWidth, line.height}, {*line.img});
  if (!line.imgs.empty()) AddImages(*rich, {line.width, line.height}, line.imgs);
  if (!line.title.empty()) {
    // The middle of the bullet is at (8, 10) in a box of 22 x 22, so the title starts 22 further
    // right.
    AddImages(*rich, {kBullet, kBullet}, {{.path = ResPath::GetCommon1("ty_hw3"), .x = 8, .y = 10}});
    XUI::RichTextAddText(*rich, line.title, 20, line.color);
  }
  for (const auto& [key, size, color] : line.label) XUI::RichTextAddText(*rich, key, size, color);
  if (line.br) XUI::RichTextAddText(*rich, "\n", 18);
  return rich;
}

void ParseCommonAttr(const Value& attrs, Ref<XRichText> rich, std::optional<Color3B> color,
                     const std::string& separator, const std::string& prefix) {
  // `rich` has to exist here: for a null one CreateAttrRichCell would create a new text per
  // attribute, and its result isn't used.
  for (const Value& attr : attrs)
    CreateAttrRichCell({.label = {{prefix},
                                  {attr["type_str"].Str() + separator, 20, color.value_or(COLOR3B::TU1)},
                                  {attr["value_str"].Str(), 20, color.value_or(COLOR3B::WHITE_1)}},
                        .br = true},
                       rich);
}

}  // namespace RichTextUtil
