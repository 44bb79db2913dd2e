// Lines of attributes for tips and panels, one after the other in one text:
//
//   RichTextUtil::CreateAttrRichCell({.title = "套装属性", .br = true}, rich);
//   RichTextUtil::ParseCommonAttr(attrs, *rich);
#pragma once
#include "ui/rich_text/rich_text_util.h"

// The content of a line, in this order.
struct AttrLine {
  static constexpr float LINE_WIDTH = 380, LINE_HEIGHT = 25;
  struct Image {
    std::string path;
    float x = 0, y = 0, scale = 1;  // of its middle, in its box
    bool is_grey = false;
  };
  struct Label {
    std::string key;
    float size = 20;
    Color3B color = COLOR3B::GRAY2;
  };
  std::optional<Image> img = {};  // in a box as high as the line
  std::vector<Image> imgs = {};   // in one box of this size:
  float width = 0, height = LINE_HEIGHT;
  std::string title = "";  // behind a bullet
  Color3B color = COLOR3B::GOLD1;
  std::vector<Label> label = {};
  bool br = false;  // ends the line
};

namespace RichTextUtil {

// Without `rich` a new text is created.
Ref<XRichText> CreateAttrRichCell(const AttrLine& line, Ref<XRichText> rich = nullptr);

// One line for each of {type_str, value_str}; `color` is for both, by default they have their own.
void ParseCommonAttr(const Value& attrs, Ref<XRichText> rich, std::optional<Color3B> color = {},
                     const std::string& separator = ": ", const std::string& prefix = "");

}  // namespace RichTextUtil
