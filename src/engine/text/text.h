// A text of one font, size and colour, and its common base with rich texts.
#pragma once
#include <string>

#include "engine/text/text_layout.h"
#include "engine/widgets/widget.h"

class XTextWidget : public XWidget {
 public:
  virtual std::string getString() const = 0;  // without markup
  // From its lower edge, to align it with other texts in a line; 0 if its lines don't fill its height.
  float getBaseline() const;
  virtual Rect getTextBox() = 0;               // area of its lines, which may be larger than the node
  bool isWritten() const { return written_; }  // was set after its creation, even to ""
  float getSmallestFont() const { return layout_.GetSmallestFont(); }

 protected:
  bool written_ = false;
  Rect GetTextBox(RichHAlignment horizontal, RichVAlignment vertical) const;
  TextLayout layout_;
};

class XText : public XTextWidget {
 public:
  // A side that is 0 takes the size of the text; else lines end at the width. The font "" is the common one.
  static Ref<XText> create(const std::string& text = "", const std::string& font = "", float size = 20,
                           Size dimensions = {}, RichHAlignment horizontal = HA_LEFT,
                           RichVAlignment vertical = VA_TOP);
  const char* getKind() const override { return "XText"; }

  void setString(const std::string& text);
  std::string getString() const override { return text_; }
  Rect getTextBox() override;
  void setFontName(const std::string& font);
  void setFontSize(float size);
  void enableOutline(Color4B color, float width = 1);  // 0: none
  void setUnderline(bool underline);
  void setAlignment(RichHAlignment horizontal, RichVAlignment vertical);
  void setContentWH(float width, float height) override;  // the dimensions, with the same rule for 0

  void Visit(Canvas& canvas, const Affine& parent, Color4B color, DrawMode mode) override;
  void Draw(Canvas& canvas) override;

 private:
  void Changed();
  void Arrange();

  std::string text_;
  TextStyle style_;
  Size dimensions_;
  RichHAlignment horizontal_ = HA_LEFT;
  RichVAlignment vertical_ = VA_TOP;
  bool arranged_ = false;
  Color4B outer_;  // the parents' colour: the node's own is for the text, not for its outline
};
