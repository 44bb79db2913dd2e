// Pictures of letters: titles, words, digits.
#include "engine/art/painters.h"

namespace Painters {

namespace {

struct Style {
  Lettering lettering;
  Shade fill;
  Ink edge;   // around the letters
  Ink below;  // a hard shadow
  Ink glow;
};
const Style kStyles[] = {
    {{"title", 0.33f}, 0xffdc3b, {}, 0x4a2a08, {0xffb428, 0.35f}},                      // Title
    {{"bold", 0.04f}, {0xfff2c4, 0xf0c878, 0.5f, 0xd09a4a}, {0x2a1608, 0.9f}, {}, {}},  // Words
    {{"bold", 0}, {0xfff6c8, 0xffd24a, 0.5f, 0xe08a10}, 0x4a2206, {}, {}},              // GoldDigits
    {{"bold", 0}, {0xffe0d0, 0xff5a3a, 0.5f, 0xc01a0c}, 0x3a0604, {}, {}},              // RedDigits
    {{"bold", 0}, {0xeaffd8, 0x7dff6a, 0.5f, 0x2aa018}, 0x0c2a06, {}, {}},              // GreenDigits
    {{"bold", 0}, {0xffffff, 0xd8ecff, 0.5f, 0x8ab8e0}, 0x0c1c30, {}, {}},              // WhiteDigits
};

float FontSize(int kind, float height) { return height * (kind == Title ? 0.75f : 0.86f); }

}  // namespace

float MeasureWords(const Order& order) {
  if (order.words.empty()) return order.size.height * 3;
  const float size = FontSize(order.kind, order.size.height);
  return std::ceil(Brush::Measure(order.words, size, kStyles[order.kind].lettering) + size * 0.2f);
}

Image PaintWords(const Order& order) {
  const Style& style = kStyles[order.kind];
  Brush brush = order.Begin(order.kind == Title ? 18 : 3);
  if (order.words.empty()) {  // nobody knows them: a small ornament
    const Point c{order.size.width / 2, order.size.height / 2};
    const float reach = std::min(order.size.width / 2, 60.f);
    brush.Box({c.x - reach, c.y, 2 * reach, 1})
        .Fill({{0xaf8e58, 0}, 0xaf8e58, 0.5f, {0xaf8e58, 0}, Shade::Right});
    brush.Path("M4 0 L8 4 L4 8 L0 4 Z", {8, 8}, {c.x - 4, c.y - 3.5f, 8, 8}).Fill(0xe5c685);
    return brush.Take();
  }
  float size = FontSize(order.kind, order.size.height);
  const float width = Brush::Measure(order.words, size, style.lettering);
  if (width > order.size.width) size *= order.size.width / width;
  brush.Letters(order.words, brush.All(), size, style.lettering);
  const Ink ink = ColorOf(order.quality);
  if (style.glow.a > 0) brush.Drop(order.quality ? ink.Fade(style.glow.a) : style.glow, 16);
  if (style.below.a > 0) brush.Drop(style.below, 0, {0, 2});
  if (style.edge.a > 0) brush.Drop({0x000000, 0.5f}, 3, {0, 1}).Draw(style.edge, size / 9);
  brush.Fill(order.quality ? Shade(ink.Mix(0xffffff, 0.5f), ink) : style.fill);
  return brush.Take();
}

}  // namespace Painters
