/*
 * Breaks characters and boxes into lines and draws them. Each character or box is one cell, whose
 * index leads to its style or its box. Boxes need their sizes before Arrange, and after Cut the
 * lines are outdated until Arrange runs again. Places count from the upper left corner with y
 * upwards, so lines lie at negative heights. Draw loads glyphs line by line for the current scale
 * and keeps pointers to them in the cells until the fonts' generation changes.
 */
#include "engine/text/text_layout.h"

#include "engine/engine.h"
#include "engine/text/fonts.h"
#include "engine/text/utf8.h"

namespace {

const float kLargestSize = 128, kLargestScale = 4;  // sizes come from chat messages too

// kNoEnd: a line may not end after it. kWord: two of them in a row aren't separated. kBox marks a
// cell that isn't a character.
enum Rules : uint8_t { kSpace = 1, kNoStart = 2, kNoEnd = 4, kWord = 8, kBox = 16 };  // kNoStart: of a line

constexpr uint8_t FindRules(char32_t c) {
  constexpr std::u32string_view kClosing =
      U"!),.:;?]}%·’”…‥—～、。〉》」』】〕〗〞々ー！＂％），．：；？］｝｡｣℃°‰′″";
  constexpr std::u32string_view kOpening = U"([{‘“〈《「『【〔〖〝（［｛＄￥￡｢$¥£";
  if (c == ' ' || c == U'　' || c == '\n') return kSpace;
  bool letter = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
  if (letter) return kWord;
  // Most Chinese and Japanese characters end here without a search. Of the characters listed
  // above, only ー lies in this range.
  if (c >= 0x3040 && c < 0xFF00) return c == U'ー' ? kNoStart : 0;
  // Western punctuation counts as part of a word, so that "3.5" or "don't" stays whole.
  uint8_t rules = c < 0x2190 ? kWord : 0;
  if (kClosing.find(c) != kClosing.npos) rules |= kNoStart;
  if (kOpening.find(c) != kOpening.npos) rules |= kNoEnd;
  return rules;
}

uint8_t GetRules(char32_t c) {
  static constexpr auto kAscii = [] {
    std::array<uint8_t, 128> rules{};
    for (char32_t i = 0; i < rules.size(); ++i) rules[i] = FindRules(i);
    return rules;
  }();
  return c < kAscii.size() ? kAscii[c] : FindRules(c);
}

bool MayBreak(uint8_t before, uint8_t after) {
  // Tested first, so a break comes after the last of several spaces and never before one. Spaces
  // thus hang at the end of a line instead of starting the next.
  if (after & (kSpace | kNoStart)) return false;
  if (before & kSpace) return true;
  return !(before & kNoEnd) && !(before & after & kWord);
}

// Brightens greys and saturated colours, which are hard to read on dark windows. Very dark colours stay, as they are meant for bright
// backgrounds.
Color4B Legible(Color4B color) {
  constexpr int kBright = 175, kDark = 95, kShines = 200;
  constexpr Color4B kLamp{255, 240, 205};
  const int light = (30 * color.r + 59 * color.g + 11 * color.b) / 100;
  const bool shines = std::max({color.r, color.g, color.b}) >= kShines;
  if (light >= kBright || (light < kDark && !shines)) return color;
  // Grey 128 has light 128, so its share is 47 * 75 / 127 = 27 and it becomes (162, 158, 148).
  // Pure red has light 76 but shines, so its share is 99 * 100 / 179 = 55 and it becomes (255,
  // 132, 112). The divisor is at least 81, as brighter colours have returned.
  const int share = (kBright - light) * (shines ? 100 : 75) / (255 - light);
  auto lift = [&](uint8_t part, uint8_t lamp) {
    // A part that is already brighter than the lamp's stays as it is.
    return uint8_t(part + std::max(lamp - part, 0) * share / 100);
  };
  return {lift(color.r, kLamp.r), lift(color.g, kLamp.g), lift(color.b, kLamp.b), color.a};
}

}  // namespace

void TextLayout::Clear() {
  cells_.clear();
  styles_.clear();
  boxes_.clear();
  lines_.clear();
  size_ = {};
}

void TextLayout::AddText(std::string_view text, const TextStyle& style) {
  // Each call adds a style of its own, even if it equals the last one. Continues relies on this to
  // tell one text from the next.
  auto index = uint32_t(styles_.size());
  styles_.push_back(style);
  float size = styles_.back().size = std::clamp(style.size, 1.0f, kLargestSize);
  styles_.back().color = Legible(style.color);
  styles_.back().outline = std::clamp(style.outline, 0.0f, 8.0f);
  // The outline gets more transparent along with its text.
  styles_.back().outline_color.a = uint8_t(style.outline_color.a * style.color.a / 255);
  // Counts the bytes that begin a character, as the other bytes of a character in UTF-8 have the
  // form 10xxxxxx.
  const auto characters = std::count_if(text.begin(), text.end(), [](char c) { return (c & 0xC0) != 0x80; });
  // Reserving just what is needed would move all cells at each of many short additions, so the
  // room at least doubles.
  if (const size_t all = cells_.size() + size_t(characters); all > cells_.capacity())
    cells_.reserve(std::max(all, cells_.capacity() * 2));
  while (!text.empty()) {
    char32_t c = NextChar(text);
    if (c == '\t') c = U'　';
    // This also drops '\r', so "\r\n" makes a single break.
    if (c < ' ' && c != '\n') continue;
    float width = c == '\n' ? 0 : style.font->GetAdvance(c) * size + style.space;
    cells_.push_back({c, index, GetRules(c), width});
  }
}

void TextLayout::AddBox() {
  // The box and its cell refer to each other. Cut must therefore remove both, and only from the
  // end, to keep the other numbers valid.
  boxes_.push_back({{}, 0, cells_.size()});
  cells_.push_back({0, uint32_t(boxes_.size() - 1), kBox, 0});
}

// A box without width decorates what follows it, so it stays on the same line.
void TextLayout::SetBoxSize(size_t box, Size size, float baseline) {
  boxes_[box].place = {0, 0, size.width, size.height};
  boxes_[box].baseline = baseline;
  Cell& cell = cells_[boxes_[box].cell];
  cell.width = size.width;
  cell.rules = size.width > 0 ? kBox : kBox | kNoEnd;
}

bool TextLayout::Continues(size_t cell) const {
  const Cell &before = cells_[cell - 1], &here = cells_[cell];
  // Boxes and styles are numbered separately, so box 0 and a character of style 0 have equal
  // indices without belonging together.
  return before.index == here.index && !((before.rules | here.rules) & kBox);
}

// The end of a line: after a line break, else the last place where it may break and still fits.
size_t TextLayout::FindEnd(size_t begin, float width) const {
  float x = 0;
  size_t place = begin;
  for (size_t i = begin; i < cells_.size(); ++i) {
    const Cell& cell = cells_[i];
    if (cell.c == '\n') return i + 1;
    if (i > begin && MayBreak(cells_[i - 1].rules, cell.rules)) place = i;
    x += cell.width;
    // With width 50 and cells of 10, "abc defg" passes the limit at "e" and ends after the space,
    // at 4. A word longer than the line is cut where it overflows. As i > begin, a line takes at
    // least one cell, and the loop in Arrange gets on.
    if (x > width && i > begin && !(cell.rules & kSpace)) return place > begin ? place : i;
  }
  return cells_.size();
}

void TextLayout::AddLine(size_t begin, size_t end, float spacing) {
  float x = 0, width = 0, above = 0, below = 0, tallest = 0;
  for (size_t i = begin; i < end; ++i) {
    Cell& cell = cells_[i];
    cell.x = x;
    x += cell.width;
    // Spaces at the end don't count, else they would shift centred and right-aligned lines.
    if (!(cell.rules & kSpace)) width = x;
    if (cell.rules & kBox) {
      const Box& box = boxes_[cell.index];
      // A box with a baseline stands on that of the text and can raise the part above it. Any
      // other box only needs the line to be high enough.
      float& limit = box.baseline > 0 ? above : tallest;
      limit = std::max(limit, box.place.height - box.baseline);
      below = std::max(below, box.baseline);
    } else if (i == begin || !Continues(i)) {
      float size = styles_[cell.index].size, descent = Font::GetDescent(size);
      below = std::max(below, descent);
      above = std::max(above, Font::GetLineHeight(size) - descent);
    }
  }
  float height = std::max(above + below, tallest);
  float top = lines_.empty() ? 0 : lines_.back().bottom - spacing;
  // What a tall picture adds is split above and below the text: size 30 needs 7 below and 29 above
  // the baseline, so beside a picture of 60 the baseline is at 7 + (60 - 36) / 2 = 19.
  lines_.push_back({begin, end, 0, width, top - height, height, below + (height - above - below) / 2});
}

void TextLayout::Arrange(float width, float spacing, RichHAlignment alignment) {
  lines_.clear();
  size_ = {};
  if (width <= 0) width = std::numeric_limits<float>::max();
  width_ = width;
  // A break at the very end of the text adds no empty line, as no cell follows it.
  for (size_t begin = 0; begin < cells_.size();) {
    size_t end = FindEnd(begin, width);
    AddLine(begin, end, spacing);
    begin = end;
  }
  if (lines_.empty()) return;
  for (const Line& line : lines_) size_.width = std::max(size_.width, std::ceil(line.width));
  size_.height = -lines_.back().bottom;
  // Alignments 0, 1 and 2 put none, half or all of the free width on the left.
  for (Line& line : lines_) line.x = (size_.width - line.width) * int(alignment) / 2;
  auto line = lines_.begin();
  // Boxes are in the order of their cells, so one pass over the lines finds the line of each.
  for (Box& box : boxes_) {
    while (line->end <= box.cell) ++line;
    box.place.x = line->x + cells_[box.cell].x;
    // Pictures are centred in their line. A box without height is a background for text, at the lower edge of the line.
    const float spare = box.place.height > 0 ? (line->height - box.place.height) / 2 : 0;
    box.place.y = line->bottom + (box.baseline > 0 ? line->baseline - box.baseline : spare);
  }
}

float TextLayout::GetSmallestFont() const {
  float smallest = 0;
  for (const TextStyle& style : styles_)
    smallest = smallest > 0 ? std::min(smallest, style.size) : style.size;
  return smallest;
}

size_t TextLayout::Cut(size_t lines) {
  // At least one line is kept.
  lines = std::max(lines, size_t(1));
  if (lines_.size() <= lines) return boxes_.size();
  cells_.erase(cells_.begin() + long(lines_[lines - 1].end), cells_.end());
  std::erase_if(boxes_, [&](const Box& box) { return box.cell >= cells_.size(); });
  while (!cells_.empty() && cells_.back().rules & kSpace) cells_.pop_back();
  // The "…" takes the style of the last character that is left. If only boxes are left there is
  // none, and nothing is added.
  const auto text =
      std::find_if(cells_.rbegin(), cells_.rend(), [](const Cell& cell) { return !(cell.rules & kBox); });
  if (text == cells_.rend()) return boxes_.size();
  Cell more{U'…', text->index, GetRules(U'…'), 0};
  more.width = styles_[more.index].font->GetAdvance(more.c) * styles_[more.index].size;
  // If 4 are free and "…" needs 20, two cells of 10 are dropped, which makes 24. Without a width
  // limit there is always room.
  for (float room = width_ - lines_[lines - 1].width; !cells_.empty() && room < more.width;
       cells_.pop_back()) {
    room += cells_.back().width;
    // Cells go from the end, so a dropped box is the last one in boxes_.
    if (cells_.back().rules & kBox) boxes_.pop_back();
  }
  cells_.push_back(more);
  return boxes_.size();
}

std::string TextLayout::GetText(const std::function<std::string(size_t)>& box) const {
  std::string text;
  for (const Cell& cell : cells_) cell.rules& kBox ? void(text += box(cell.index)) : AppendChar(text, cell.c);
  return text;
}

float TextLayout::GetX(size_t character) const {
  // Counts from the start of the character's line. An index past the end gives the right edge of
  // the last character.
  if (character < cells_.size()) return cells_[character].x;
  return cells_.empty() ? 0 : cells_.back().x + cells_.back().width;
}

Point TextLayout::GetCorner(Size node, RichHAlignment horizontal, RichVAlignment vertical) const {
  // Text 24 high centred in a node 20 high starts at 22 and ends at -2, so it extends equally on
  // both sides.
  return {(node.width - size_.width) * int(horizontal) / 2,
          node.height - (node.height - size_.height) * int(vertical) / 2};
}

// Glyphs are rasterized for the scale at which they are drawn; while that changes, the old ones are
// stretched.
void TextLayout::UpdateScale(const Canvas& canvas) {
  float scale = std::hypot(canvas.world.a, canvas.world.b) * canvas.pixels;
  // A new scale is taken once two draws in a row have it, or at once if the glyphs would be
  // stretched to more than twice their size.
  if (scale == last_scale_ || scale > scale_ * 2) scale_ = std::min(scale, kLargestScale);
  last_scale_ = scale;
}

bool TextLayout::LoadGlyphs(Canvas& canvas, Line& line, bool at_once) {
  const auto begin = cells_.begin() + ptrdiff_t(line.begin);
  // Works on a copy, so that if time runs out halfway the line keeps its old glyphs, which all fit
  // its old scale.
  std::vector<Cell> cells(begin, cells_.begin() + ptrdiff_t(line.end));
  for (Cell& cell : cells) {
    if (cell.rules & (kSpace | kBox)) continue;
    const TextStyle& style = styles_[cell.index];
    int size = std::max(1, int(std::lround(style.size * scale_)));
    // Narrow characters are spaced evenly by quarters of a pixel, Chinese ones are sharper on whole ones.
    bool narrow = cell.width < style.size + style.space;
    // At 10.3 pixels a narrow character gets 41 quarters, which is pixel 10 and shift 1. A Chinese
    // one gets 10 * 4 = 40, which is pixel 10 and shift 0.
    int quarters = int(std::lround(cell.x * scale_ * (narrow ? 4 : 1))) * (narrow ? 1 : 4);
    cell.pixel = quarters >> 2;
    auto load = [&](float outline) {
      // Glyphs that are already rasterized are used even when no time is left.
      const bool can =
          at_once || style.font->HasGlyph(cell.c, size, quarters & 3, outline) || canvas.HasTime();
      return can ? &style.font->GetGlyph(cell.c, size, quarters & 3, outline) : nullptr;
    };
    if (!(cell.glyph = load(0))) return false;
    cell.outline = style.outline > 0 ? load(std::max(1.0f, style.outline * scale_)) : nullptr;
    // A null outline is only a failure if the style asks for one.
    if (style.outline > 0 && !cell.outline) return false;
  }
  std::ranges::copy(cells, begin);
  line.scale = scale_;
  return true;
}

void TextLayout::DrawLine(Canvas& canvas, const Line& line, Color4B outer) const {
  auto draw = [&](const Glyph* glyph, int x, Color4B tint) {
    if (!glyph || !glyph->picture) return;
    Size size = glyph->picture->size;
    canvas.Draw(*glyph->picture, {float(x + glyph->left), float(glyph->bottom), size.width, size.height},
                tint);
  };
  // Outlines are drawn with the outer colour, and all before the first letter, so that none covers
  // the letter beside it.
  std::swap(canvas.color, outer);
  for (size_t i = line.begin; i < line.end; ++i)
    if (cells_[i].outline) draw(cells_[i].outline, cells_[i].pixel, styles_[cells_[i].index].outline_color);
  std::swap(canvas.color, outer);
  canvas.color = Legible(canvas.color);
  for (size_t i = line.begin; i < line.end; ++i) {
    const Cell& cell = cells_[i];
    if (cell.rules & kBox) continue;
    const TextStyle& style = styles_[cell.index];
    draw(cell.glyph, cell.pixel, style.color);
    // One bar serves a whole run of characters, drawn at its first cell on each line.
    if (!style.underline || (i > line.begin && Continues(i))) continue;
    size_t last = i;
    while (last + 1 < line.end && Continues(last + 1)) ++last;
    float width = (cells_[last].x + cells_[last].width - cell.x) * line.scale;
    float thickness = std::max(1.0f, std::round(style.size * line.scale / 16));
    canvas.Fill({float(cell.pixel), -2 * thickness - 1, std::round(width), thickness}, style.color);
  }
}

void TextLayout::Draw(Canvas& canvas, Point upper_left, Color4B outer) {
  const Affine world = canvas.world;
  UpdateScale(canvas);
  // A node scaled to nothing shows no text, and 1 / line.scale below would divide by zero.
  if (scale_ <= 0) return;
  bool were_forgotten = false;  // then visible lines load them at once
  if (int generation = Engine::Get<Fonts>().GetGeneration(); generation != generation_) {
    were_forgotten = generation_;
    generation_ = generation;
    // The old glyph pointers are no longer valid. Scale 0 marks a line without usable glyphs,
    // which isn't drawn until LoadGlyphs succeeds.
    for (Line& line : lines_) line.scale = 0;
  }
  bool upright = world.b == 0 && world.c == 0 && world.a > 0 && world.d > 0;
  for (Line& line : lines_) {
    Point corner = upper_left + Point{line.x, line.bottom};
    if (!canvas.Shows({corner.x, corner.y, line.width, line.height})) continue;
    // If loading fails, a line with older glyphs is still drawn, stretched, and only one without
    // any is skipped.
    if (line.scale != scale_ && !LoadGlyphs(canvas, line, were_forgotten) && line.scale == 0) continue;
    // From here one unit is a pixel, counted from the pen's place at the start of the line.
    Point pen = world.Apply(corner + Point{0, line.baseline});
    // Puts the pen on a whole pixel, so that glyphs stay sharp: at 2 pixels per point, 10.3
    // becomes 21 / 2 = 10.5. Rotated or mirrored text keeps its exact place.
    if (upright)
      pen = {std::round(pen.x * canvas.pixels) / canvas.pixels,
             std::round(pen.y * canvas.pixels) / canvas.pixels};
    // The line's own scale, not scale_, as its glyphs may be older: at 2, a glyph 40 pixels wide
    // covers 20 points.
    float unit = 1 / line.scale;
    canvas.world = {world.a * unit, world.b * unit, world.c * unit, world.d * unit, pen.x, pen.y};
    DrawLine(canvas, line, outer);
    // Restored for the next line, whose visibility is checked in the node's own coordinates.
    canvas.world = world;
  }
}
