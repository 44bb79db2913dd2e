// Paints texts: titles, words, digits.
#include <cairo.h>

#include "engine/art/chance.h"
#include "engine/art/painters.h"
#include "engine/art/style.h"
#include "engine/engine.h"
#include "engine/text/fonts.h"
#include "engine/text/utf8.h"

namespace Painters {

namespace {

// The look of one kind of text. PaintWords skips the edge, the hard shadow or the glow if its ink
// has an alpha of 0.
struct Style {
  Lettering lettering;
  Shade fill;
  Ink edge;   // around the letters
  Ink below;  // a hard shadow
  Ink glow;
};
// Indexed with order.kind, so the rows must stay in the order of the kinds, and a new kind needs
// its row at the same place.
const Style kStyles[] = {
    {{"title", 0.33f},
     {0xfff8d2, 0xffdc6a, 0.45f, 0xe39a25},
     {0x3a1a06, 0.9f},
     0x1a0703,
     {0xffb428, 0.35f}},                                                                // Title
    {{"bold", 0.04f}, {0xfff2c4, 0xf0c878, 0.5f, 0xd09a4a}, {0x2a1608, 0.9f}, {}, {}},  // Words
    {{"bold", 0}, {0xfff6c8, 0xffd24a, 0.5f, 0xf07a10}, 0x4a1806, {}, {}},              // GoldDigits
    {{"bold", 0}, {0xffd8c8, 0xff5a3a, 0.5f, 0xc01a0c}, 0x3a0604, {}, {}},              // RedDigits
    {{"bold", 0}, {0xf0ffd8, 0x8cf066, 0.5f, 0x2fae3a}, 0x0c2a10, {}, {}},              // GreenDigits
    {{"bold", 0}, {0xffffff, 0xfff2d2, 0.5f, 0xd8c8a0}, 0x2a1a10, {}, {}},              // CellDigits
    {{"bold", 0}, {0xffffff, 0xfff2d2, 0.5f, 0xd8c8a0}, 0x2a1a10, {}, {}},              // WhiteDigits
    {{"bold", 0}, {0xeef4ff, 0xb4c4dc, 0.5f, 0x7a90b4}, 0x141c2c, {}, {}},              // PaleWords
};

// Texts over the scene, which are bolder and slanted.
bool Flies(const Order& order) { return order.name.starts_with("fight/"); }

// Shared by MeasureWords and PaintWords, so that the measured width suits the painted letters: a
// height of 50 gives 37.5 for a title and 43 for other kinds.
float FontSize(int kind, float height) { return height * (kind == Title ? 0.75f : 0.86f); }

}  // namespace

// Uses the fonts of the script thread, which calls this: painters close theirs now and then, and opening one takes as long as a frame.
float MeasureWords(const Order& order) {
  // Leaves room for the ornament that PaintWords paints when there are no words.
  if (order.words.empty()) return order.size.height * 3;
  const float size = FontSize(order.kind, order.size.height);
  const Lettering& lettering = kStyles[order.kind].lettering;
  Font& font = Engine::Get<Fonts>().Get(lettering.font);
  // The loop adds a spacing after every letter, the last one too. Starting one spacing below zero
  // leaves only the gaps between letters: two for three letters.
  float width = -lettering.spacing * size;
  for (std::string_view words = order.words; !words.empty();)
    width += (font.GetAdvance(NextChar(words)) + lettering.spacing) * size;
  // Relies on the digit kinds following each other from GoldDigits to WhiteDigits.
  const bool are_digits = order.kind >= GoldDigits && order.kind <= WhiteDigits;  // placed side by side
  // The margin keeps words apart but lets digits join into a number: at a size of 30 it is 6 for
  // words, 3 for digits and 0.6 for digits over the scene.
  return std::ceil(width + size * (are_digits ? (Flies(order) ? 0.02f : 0.1f) : 0.2f));
}

// The title of a window, on a tablet that is larger than the picture's size and a little higher.
Image PaintTitle(const Order& order) {
  constexpr float kHigh = 74, kUp = 7, kLargest = 60;
  if (order.size.height > kLargest) return PaintWords(order);  // the name of the game
  // All measures below are for a font of 38 and shrink with zoom: a height of 20 gives a font of
  // 19 and a zoom of 0.5.
  const float font = std::min(order.size.height * 0.95f, 38.f), zoom = font / 38;
  const Lettering lettering{"title", 0.21f};
  const float letters = Brush::Measure(order.words, font, lettering);
  const float width = std::max(letters + 60 * zoom, 204 * zoom), high = kHigh * zoom;
  // Half of what the tablet is wider than the picture, plus 90 for a scroll: a tablet of 260 on a
  // width of 200 gives 120 at zoom 1.
  Brush brush = order.Begin(std::max((width - order.size.width) / 2, 0.f) + 90 * zoom);
  // In pictures y grows downwards, unlike in geometry.h, so subtracting moves the tablet up.
  const Point c{order.size.width / 2, order.size.height / 2 - kUp * zoom};
  const Rect box{c.x - width / 2, c.y - high / 2, width, high};
  auto inside = [&](float by) { return Rect{box.x + by, box.y + by, width - 2 * by, high - 2 * by}; };
  // As 60 is added to the letters, this holds for letters narrower than 160 at zoom 1. Wider
  // titles get shorter scrolls without the outer curl and line.
  const bool has_room = width < 220 * zoom;  // for long scrolls, without touching the money
  for (float side : {-1.f, 1.f}) {           // brass scrolls at both ends
    // A negative side mirrors the same path for the left end. The scroll starts 4 inside the
    // tablet, which is painted later and hides the joint.
    brush.Save()
        .Move({c.x + side * (width / 2 - 4), c.y + 2})
        .Scale(side * zoom * (has_room ? 0.7f : 0.5f), zoom, {});
    brush.Path("M0 16 L26 16 C40 16 42 0 30 0 C22 0 21 10 28 10", {1, 1}, {0, -10, 1, 1});
    brush.Draw({0x1a0a05, 0.6f}, 5).Draw(0xe0b25e, 2.5f);
    if (!has_room) {
      // Each turn must undo its own Save, or the next scroll would be moved and scaled from this
      // one.
      brush.Restore();
      continue;
    }
    brush.Path("M30 16 L64 16 C76 16 76 5 67 5 C61 5 61 12 66 12", {1, 1}, {0, -10, 1, 1}).Draw(0xb98842, 2);
    brush.Box({66, 5, 60, 2}).Fill({{0xe5c685, 0.9f}, {0xe5c685, 0}, Shade::Right}).Restore();
  }
  brush.Oval({c.x - width * 0.7f, c.y - high * 0.7f, width * 1.4f, high * 1.4f});
  brush.Fill({{0xffd873, 0.35f}, {0xff9a20, 0}, Shade::Glow});
  // The tablet is built from the outside in, each layer over the one before: the brass rim, the
  // red field 5 further in, and a thin line at 9.
  brush.Notch(box, 12).Shadow({0x000000, 0.6f}, 6, {2, 5}).Fill(kRim).Draw(0x160a05, 1.5f);
  brush.Notch(inside(5), 10).Fill({0x8f3c1c, 0x54200f, 0.55f, 0x2a0d08, Shade::Out}).Draw(0x160a05, 1);
  brush.Notch(inside(9), 8).Draw({0xc29552, 0.5f}, 1);
  brush.Letters(order.words, box, font, lettering).Shadow(0x1a0703, 0, {0, 2}, 2).Draw(0x1a0703, 4);
  brush.Fill({0xfff8d2, 0xffdc6a, 0.45f, 0xe39a25});
  return brush.Take();
}

// A red plate with vertical text, beside the number of a heavy blow.
Image PaintSeal(const Order& order) {
  Brush brush = order.Begin(6);
  const Rect box = brush.All(1);
  brush.Save().Turn(-6, {order.size.width / 2, order.size.height / 2});
  brush.Box(box, 4)
      .Shadow({0x000000, 0.5f}, 3, {1, 2})
      .Fill({0xe0402a, 0x9a1408, Shade::Aslant})
      .Border(0xffe2c8, 1.5f);
  // The letters must fit the plate's width and, stacked, 92% of its height. Two letters on a box
  // of 20 by 50 get min(16, 23) = 16, and the column starts 9 below its top.
  const float count = float(ToChars(order.words).size()),
              size = std::min(box.width * 0.8f, box.height * 0.92f / count);
  float y = box.y + (box.height - size * count) / 2;
  // Goes by whole characters, as a letter may take several bytes in UTF-8.
  for (char32_t c : ToChars(order.words)) {
    brush.Letters(ToUtf8({&c, 1}), {box.x, y, box.width, size}, size, {"title"}).Fill(0xfff2d8);
    y += size;
  }
  brush.Restore();
  return brush.Take();
}

// A jagged burst behind the number of a heavy blow.
Image PaintClash(const Order& order) {
  Brush brush = order.Begin(8);
  const Point c{order.size.width / 2, order.size.height / 2};
  std::vector<Point> edge;
  // 28 steps of 0.2244 make a full turn, so the last point meets the first. Odd points stay at
  // 0.62 of the way out and even ones reach further, which gives 14 spikes.
  for (uint32_t i = 0; i < 28; ++i) {
    const float angle = float(i) * 0.2244f, reach = i % 2 ? 0.62f : 0.85f + 0.15f * Chance(9, i);
    edge.push_back({c.x + std::cos(angle) * c.x * reach, c.y + std::sin(angle) * c.y * reach});
  }
  brush.Polygon(edge)
      .Draw({0x5a0a04, 0.5f}, 3)
      .Fill({{0xff9a3a, 0.95f}, {0xe0321a, 0.85f}, 0.5f, {0x9a1206, 0.5f}, Shade::Glow});
  return brush.Take();
}

// Shrinks the letters to the picture's width if needed, then paints from back to front: glow, hard
// shadow, outline, fill. PaintTitle also calls it, for large titles.
Image PaintWords(const Order& order) {
  const Style& style = kStyles[order.kind];
  Brush brush = order.Begin(order.kind == Title ? 18 : 6);
  if (order.words.empty()) {  // unknown: a small ornament
    const Point c{order.size.width / 2, order.size.height / 2};
    const float reach = std::min(order.size.width / 2, 60.f);
    brush.Box({c.x - reach, c.y, 2 * reach, 1})
        .Fill({{0xaf8e58, 0}, 0xaf8e58, 0.5f, {0xaf8e58, 0}, Shade::Right});
    brush.Path("M4 0 L8 4 L4 8 L0 4 Z", {8, 8}, {c.x - 4, c.y - 3.5f, 8, 8}).Fill(0xe5c685);
    return brush.Take();
  }
  float size = FontSize(order.kind, order.size.height);
  const float width = Brush::Measure(order.words, size, style.lettering);
  // Only ever shrinks: letters 120 wide in a picture of 100 go from a size of 30 to 25.
  if (width > order.size.width) size *= order.size.width / width;
  const bool flies = Flies(order);
  if (flies) {  // slanted
    const double lean = 0.16;
    // Gives x' = x - 0.16 y + 0.08 height, so the middle stays in place: at a height of 50 the top
    // moves 4 to the right and the bottom 4 to the left.
    const cairo_matrix_t matrix{1, 0, -lean, 1, lean * order.size.height / 2, 0};
    cairo_transform(brush.Cairo(), &matrix);
  }
  const Point clear =
      order.kind == CellDigits ? Point{5, -4} : Point();  // beside the stud in the frame's corner
  brush.Letters(order.words, {clear.x, clear.y, order.size.width, order.size.height}, size, style.lettering);
  const Ink ink = ColorOf(order.quality);
  // A quality of 0 keeps the style's own colours. Others replace the colour of glow and fill, but
  // not the glow's alpha, the hard shadow or the outline.
  if (style.glow.a > 0) brush.Shadow(order.quality ? ink.Fade(style.glow.a) : style.glow, 16);
  if (style.below.a > 0) brush.Shadow(style.below, 0, {0, 2});
  // Must come before the fill, which would otherwise lose its rim under the line. At a size of 36
  // the line is 9 wide over the scene and 4 elsewhere.
  if (style.edge.a > 0) brush.Shadow({0x000000, 0.5f}, 3, {0, 1}).Draw(style.edge, size / (flies ? 4 : 9));
  if (flies) brush.Edge(style.fill, size / 14);
  brush.Fill(order.quality ? Shade(ink.Mix(0xffffff, 0.5f), ink) : style.fill);
  return brush.Take();
}

}  // namespace Painters
