// Breaks texts and boxes into lines by the rules of Chinese, and draws them on whole pixels. XText, XRichText
// and XEditBox use it.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/canvas.h"

class Font;
struct Glyph;

enum RichHAlignment : uint8_t { HA_LEFT, HA_CENTER, HA_RIGHT };
enum RichVAlignment : uint8_t { VA_TOP, VA_CENTER, VA_BOTTOM };

struct TextStyle {
  Font* font = nullptr;
  float size = 20, space = 0;  // space: added between characters
  Color4B color;
  Color4B outline_color{0, 0, 0};
  float outline = 0;  // its width
  bool underline = false;
};

class TextLayout {
 public:
  // The content, in order. A box is one unit that is never broken, such as a picture or a node.
  void Clear();
  void AddText(std::string_view text, const TextStyle& style);
  void AddBox();
  void SetBoxSize(size_t box, Size size, float baseline = 0);  // 0: centred in the line

  // Lines end at `width` (0: only at line breaks) and stand `spacing` apart, aligned with each other.
  void Arrange(float width = 0, float spacing = 0, RichHAlignment alignment = HA_LEFT);
  Size GetSize() const { return size_; }  // of all lines
  float GetSmallestFont() const;          // 0: it has no text
  // Drops further lines and ends the last one in "…". Arrange must be called again. Returns the number of
  // remaining boxes.
  size_t Cut(size_t lines);
  // Relative to the upper left corner, so y is negative.
  const Rect& GetBox(size_t box) const { return boxes_[box].place; }
  // `box` returns the text of a box.
  std::string GetText(const std::function<std::string(size_t box)>& box) const;
  float GetBaseline() const { return lines_.empty() ? 0 : lines_.back().baseline; }  // of the last line
  float GetX(size_t character) const;  // of its left edge; for the number of characters, of the end
  // The place of the upper left corner in a node of that size.
  Point GetCorner(Size node, RichHAlignment horizontal, RichVAlignment vertical) const;

  // canvas.color colours the text, `outer` its outlines.
  void Draw(Canvas& canvas, Point upper_left, Color4B outer);

 private:
  struct Cell {
    char32_t c;
    uint32_t index;  // of its style or box
    uint8_t rules;
    float width, x = 0;
    int pixel = 0;  // x, and the glyphs, at the scale of the last drawing
    const Glyph* glyph = nullptr;
    const Glyph* outline = nullptr;
  };
  struct Line {
    size_t begin, end;  // cells
    float x, width, bottom, height, baseline;
    float scale = 0;  // of the last drawing
  };
  struct Box {
    Rect place;
    float baseline;
    size_t cell;
  };
  bool Continues(size_t cell) const;  // it has the style of the one before
  size_t FindEnd(size_t begin, float width) const;
  void AddLine(size_t begin, size_t end, float spacing);
  void UpdateScale(const Canvas& canvas);
  // False: there is no time, and the line keeps its old glyphs.
  bool LoadGlyphs(Canvas& canvas, Line& line, bool at_once);
  void DrawLine(Canvas& canvas, const Line& line, Color4B outer) const;

  std::vector<Cell> cells_;
  std::vector<TextStyle> styles_;
  std::vector<Box> boxes_;
  std::vector<Line> lines_;
  Size size_;
  float width_ = 0;                   // at which lines end
  int generation_ = 0;                // of the glyphs
  float scale_ = 0, last_scale_ = 0;  // pixels of the frame for one unit: of the glyphs, of the last drawing
};
