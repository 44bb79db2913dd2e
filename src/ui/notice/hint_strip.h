// A dark strip with a text, readable over any scene. It is as large as `least`, or as its text needs.
#pragma once
#include "engine/text/rich_text.h"
#include "engine/widgets/image.h"
#include "engine/widgets/layout.h"
#include "ui/rich_text/rich_text_util.h"

// Sets the size of a text: wraps it at `most_width`, and cuts it after `most_lines`, as texts of the server
// and of other players may be long.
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
