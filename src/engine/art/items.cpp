// What lies in bags and hangs on cells: cells and icons by quality, money, stars, labels, marks.
#include "engine/art/painters.h"
#include "engine/text/utf8.h"

namespace Painters {

namespace {

struct Quality {
  Ink edge, glow;       // of the cell
  Ink middle, outside;  // of the disc
};
const Quality kQualities[] = {
    // none, then 1 to 6, as names are coloured by them
    {0x7d766b, {}, 0x7a4a1f, 0x2a170b},
    {0x48eb00, {0x48eb00, 0.35f}, 0x3c7a2a, 0x15300f},
    {0x00b4ff, {0x00b4ff, 0.4f}, 0x2a6a96, 0x0d2638},
    {0xf000ff, {0xf000ff, 0.4f}, 0x7a2a86, 0x2b0d33},
    {0xff8a00, {0xff8a00, 0.45f}, 0xa8631a, 0x3a1e06},
    {0xee1212, {0xee1212, 0.5f}, 0x9c2424, 0x360a0a},
    {0xffe14a, {0xffd93b, 0.6f}, 0xb8962a, 0x463508},
};
const Quality& Of(int quality) { return kQualities[std::clamp(quality, 0, 6)]; }

Rect Square(const Rect& box) {
  const float side = std::min(box.width, box.height);
  return {box.x + (box.width - side) / 2, box.y + (box.height - side) / 2, side, side};
}

struct Coin {
  Shade shade;
  Ink edge;
};
const Coin kCoins[] = {
    {{0xfff3b0, 0xffca3b, 0.5f, 0x8a5a08, Shade::Out, {0.35f, 0.3f}}, 0xffe9a0},  // gold
    {{0xffffff, 0xc9ccd0, 0.5f, 0x5a5f66, Shade::Out, {0.35f, 0.3f}}, 0xf2f4f6},  // silver: bound
    {{0xeaffff, 0x53c8ff, 0.5f, 0x0a4a80, Shade::Out, {0.35f, 0.3f}}, 0xc8f2ff},  // diamond
    {{0xf2ffe8, 0x7fd36a, 0.5f, 0x1d5a20, Shade::Out, {0.35f, 0.3f}}, 0xd6ffc4},  // bound diamond
    {{0xffe8e0, 0xff5a48, 0.5f, 0x7a0f0a, Shade::Out, {0.35f, 0.3f}}, 0xffc4b8},  // red diamond
    {{0xf8e8ff, 0xb878ff, 0.5f, 0x4a1a86, Shade::Out, {0.35f, 0.3f}}, 0xe4ccff},  // experience
    {{0xfff3b0, 0xffca3b, 0.5f, 0x8a5a08, Shade::Out, {0.35f, 0.3f}}, 0xffe9a0},  // ingot
};

constexpr const char* kIngot =
    "M2 42 Q16 50 29 47 Q34 20 50 20 Q66 20 71 47 Q84 50 98 42 Q94 82 72 84 L28 84 Q6 82 2 42 Z";
constexpr const char* kStar = "M50 4 L61 37 L96 38 L68 59 L78 93 L50 73 L22 93 L32 59 L4 38 L39 37 Z";

}  // namespace

Ink ColorOf(int quality) { return Of(quality).edge; }

Image PaintCell(const Order& order) {
  const Quality& quality = Of(order.kind == CellByNumber ? order.number : 0);
  Brush brush = order.Begin();
  brush.Box(brush.All(), order.size.width / 10).Fill({0x3d3129, 0x17100c, Shade::Out, {0.5f, 0.35f}});
  brush.Border(quality.edge, std::max(1.f, order.size.width / 40));
  if (quality.glow.a > 0)
    brush.Sink(quality.glow, 18);
  else
    brush.Sink({0x000000, 0.7f}, 14);
  if (!order.words.empty()) brush.Letters(order.words, brush.All(), order.size.height * 0.33f).Fill(0x8d857a);
  return brush.Take(12);
}

Image PaintTipHead(const Order& order) {
  const Quality& quality = Of(order.number);
  Brush brush = order.Begin();
  brush.Box(brush.All(), {8, 8, 0, 0});
  brush.Fill({quality.middle.Fade(0.9f), quality.outside.Fade(0.7f), 0.55f, quality.outside.Fade(0)});
  brush.Sink({0xffe8b4, 0.25f}, 0, {0, 1});
  return brush.Take(10);
}

Image PaintIcon(const Order& order) {
  const Quality& quality = Of(order.quality);
  Brush brush = order.Begin();
  const Rect disc = Square(brush.All(order.size.height / 15));
  brush.Oval(disc).Fill({quality.middle, quality.outside, Shade::Out});
  brush.Letters(order.words, disc, disc.width * (order.words.size() > 4 ? 0.38f : 0.58f));
  brush.Drop({0x000000, 0.6f}, 4, {0, 2}).Fill(Ink(0xffffff, 0.92f));
  return brush.Take();
}

Image PaintCoin(const Order& order) {
  const Coin& coin = kCoins[order.kind];
  Brush brush = order.Begin(3);
  const Rect box = Square(brush.All(order.size.height / 12));
  if (order.kind == Gold || order.kind == Silver || order.kind == Experience)
    brush.Oval(box);
  else if (order.kind == Ingot)
    brush.Path(kIngot, {100, 100}, box);
  else
    brush.Path("M50 2 L98 50 L50 98 L2 50 Z", {100, 100}, box);
  brush.Drop({0x000000, 0.5f}, 3, {0, 1}).Fill(coin.shade).Border(coin.edge.Fade(0.6f), 1);
  if (order.kind == Gold || order.kind == Silver)
    brush
        .Box({box.x + box.width * 0.38f, box.y + box.height * 0.38f, box.width * 0.24f, box.height * 0.24f},
             1)
        .Fill(Ink(0x5a3505, 0.55f));
  if (order.kind == Experience)
    brush.Letters(order.words, box, box.width * 0.6f, {"bold"}).Fill(Ink(0xffffff, 0.95f));
  return brush.Take();
}

Image PaintStar(const Order& order) {
  const Ink ink = order.kind == StarByNumber ? Of(order.number).edge : Ink(0xffca3b);
  Brush brush = order.Begin(2);
  const Rect box = Square(brush.All(order.size.height / 30));
  brush.Path(kStar, {100, 100}, box);
  if (order.kind == NoStar) {
    brush.Fill(0x4d4039).Border({0x000000, 0.35f}, 1);
    return brush.Take();
  }
  if (order.kind == HalfStar)
    brush.Box({box.x, box.y, box.width / 2, box.height}).Within().Path(kStar, {100, 100}, box);
  brush.Drop({0x000000, 0.6f}, 3, {0, 1})
      .Fill({ink.Mix(0xffffff, 0.6f), ink, 0.5f, ink.Mix(0x7a3d05, 0.25f)});
  brush.Border(ink.Mix(0x3a1d05, 0.4f).Fade(0.8f), box.width / 30);
  return brush.Take();
}

// A ribbon in the corner of a cell. Its words run down.
Image PaintLabel(const Order& order) {
  const Quality& quality = Of(order.kind);
  Brush brush = order.Begin(2);
  const bool lies = order.size.width > order.size.height;  // in a line of text
  lies ? brush.Box(brush.All(), 4)
       : brush.Path("M0 0 L100 0 L100 100 L50 88 L0 100 Z", {100, 100}, brush.All());
  brush.Drop({0x000000, 0.5f}, 3, {0, 1})
      .Fill({quality.middle.Mix(0xffffff, 0.15f), quality.middle, 0.5f, quality.outside});
  brush.Border(quality.edge.Mix(0xffe9b0, 0.4f).Fade(0.7f), 1);
  if (lies) {
    const float size = order.size.height * 0.72f, width = Brush::Measure(order.words, size, {"bold"});
    brush.Letters(order.words, brush.All(), size * std::min(1.f, order.size.width * 0.9f / width), {"bold"})
        .Drop({0x000000, 0.7f}, 2)
        .Fill(0xfff4d0);
    return brush.Take();
  }
  const float size = std::min(order.size.width * 0.62f, 16.f);
  float y = 3;
  for (std::string_view words = order.words; !words.empty(); y += size * 1.08f) {
    std::string_view rest = words;
    NextChar(rest);
    const std::string_view first = words.substr(0, words.size() - rest.size());
    brush.Letters(first, {0, y, order.size.width, size}, size, {"bold"})
        .Drop({0x000000, 0.7f}, 2)
        .Fill(0xfff4d0);
    words = rest;
  }
  return brush.Take();
}

// "Received", "done": a seal pressed on slantwise.
Image PaintStamp(const Order& order) {
  const Ink ink{0xe0604a, 0.92f};
  Brush brush = order.Begin(4);
  const Point centre{order.size.width / 2, order.size.height / 2};
  brush.Enter().Turn(-14, centre);
  const Rect box = brush.All(std::min(order.size.width, order.size.height) * 0.16f);
  brush.Box(box, 6).Fill(Ink(0x2a0d08, 0.55f)).Border(ink, 2);
  brush.Box({box.x + 4, box.y + 4, box.width - 8, box.height - 8}, 3).Border(ink.Fade(0.6f), 1);
  const float width = Brush::Measure(order.words, 1, {"bold"});
  const float size = std::min(box.height * 0.62f, (box.width - 14) / std::max(width, 1.f));
  brush.Letters(order.words, box, size, {"bold"}).Fill(ink).Leave();
  return brush.Take();
}

Image PaintDot(const Order& order) {
  Brush brush = order.Begin(9);
  const Rect box = Square(brush.All());
  brush.Oval(box)
      .Drop({0xff2814, 0.7f}, 8)
      .Fill({0xff9a8a, 0xee1212, 0.55f, 0x8c0505, Shade::Out, {0.35f, 0.3f}});
  brush.Border(0xffd0c4, 1);
  return brush.Take();
}

Image PaintBullet(const Order& order) {
  Brush brush = order.Begin(1);
  const Rect box = Square(brush.All(1));
  brush.Path("M5 0 L10 5 L5 10 L0 5 Z", {10, 10}, box).Drop({0x000000, 0.6f}, 2);
  brush.Fill(order.kind == NoStar ? Shade(0x4d4039) : Shade(0xffca3b));
  return brush.Take();
}

}  // namespace Painters
