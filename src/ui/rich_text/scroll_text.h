// A text that scrolls once it is higher than its place:
//
//   ScrollText desc{200, 120, 320, 150};
//   N("layTip").Add(desc.GetView());
//   desc.SetData(skill["desc"]);
#pragma once
#include "ui/xui.h"

class ScrollText {
 public:
  ScrollText(float x, float y, float width, float height, float line_space = 5);  // of its middle
  Ref<XScrollView> GetView() const { return view_; }
  void SetData(const Value& text);  // with marks, see rich_text_util.h

 private:
  Ref<XScrollView> view_;
  Ref<XRichText> text_;
};
