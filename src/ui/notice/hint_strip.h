// A dark strip with a text on it, readable over any scene. It is as wide as it is asked to be, or as its text
// needs.
#pragma once
#include "engine/text/rich_text.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout.h"
#include "ui/rich_text/rich_text_util.h"

// Gives a text the size that it needs, in several lines when it is wider than that.
void FitText(XRichText& text, float most_width);

class HintStrip : public XLayout {
 public:
  static Ref<HintStrip> create(const std::string& ground, Rect cap = {});
  void SetText(const std::string& text, const RichTextUtil::Style& style, Size least);
  XRichText* GetText() const { return text_; }

 private:
  Ref<XImage> ground_;
  Ref<XRichText> text_;
};
