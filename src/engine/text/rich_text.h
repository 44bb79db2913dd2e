// Texts of several styles, pictures and live nodes, laid out together in lines.
#pragma once
#include <string>
#include <vector>

#include "engine/text/text.h"

class XRichElement : public Counted {
 protected:
  friend class XRichText;
  std::string text_;
  TextStyle style_;
  Ref<XNode> node_;
};

class XRichElementText : public XRichElement {
 public:
  static Ref<XRichElementText> create(const std::string& text, const std::string& font = "", float size = 20,
                                      Color3B color = {}, int opacity = 255);
  void enableOutline(Color4B color, float width = 1);
};

// A node in a text, such as a link, a button or another rich text. It becomes a child of the text, and is
// laid out like a character of its size.
class XRichElementCustom : public XRichElement {
 public:
  static Ref<XRichElementCustom> create(Ref<XNode> node);
};

class XRichText : public XTextWidget {
 public:
  static Ref<XRichText> create() { return Make<XRichText>(); }
  const char* getKind() const override { return "XRichText"; }

  std::string getString() const override;  // with the texts of its nodes
  Rect getTextBox() override;

  void pushBackElement(Ref<XRichElement> element);
  void pushBackImage(const std::string& path, bool is_sheet = true);
  void removeAllElements();

  void setVerticalSpace(float space);
  void setHorizontalAlignment(RichHAlignment alignment);
  void setVerticalAlignment(RichVAlignment alignment);
  // Lines are wrapped at the width, and may extend beyond the height. With setIgnoreSize they end only at
  // line breaks, and the node takes the size of its content.
  void setContentWH(float width, float height) override;
  void setIgnoreSize(bool ignore);

  // Called automatically before the next frame. Callers that need sizes earlier call it first.
  void layoutNow();
  void cutLines(size_t most);  // drops further lines, and then ends in "…"
  Size getLayoutSize() const { return layout_.GetSize(); }

  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override;
  void Draw(Canvas& canvas) override;

 private:
  struct Box {
    Ref<XNode> node;  // null: it is a picture
    Ref<Picture> picture;
  };
  void AddBox(Box box);
  void Measure(size_t box);
  void Changed();

  std::vector<Box> boxes_;
  float space_ = 0;
  RichHAlignment horizontal_ = HA_LEFT;
  RichVAlignment vertical_ = VA_TOP;
  bool ignore_size_ = false, changed_ = false;
};
