// A dark strip with a text on it, readable over any scene. It is as wide as it is asked to be, or as its text
// needs.
#pragma once
#include "engine/text/rich_text.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout.h"
#include "ui/rich_text/rich_text_util.h"

// Gives a text the size that it needs, in several lines when it is wider than that. Of more lines than that
// the rest is left out: texts come from the server and from other players.
void FitText(XRichText& text, float most_width, size_t most_lines);

class HintStrip : public XLayout {
 public:
  static Ref<HintStrip> create(const std::string& ground, Rect cap = {});
  void SetText(const std::string& text, const RichTextUtil::Style& style, Size least);
  XRichText* GetText() const { return text_; }

 private:
  Ref<XImage> ground_;
  Ref<XRichText> text_;
};
