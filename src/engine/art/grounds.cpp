// What things lie on: windows, panels, rows; frames around what is chosen; lines between; bars.
#include "engine/art/chance.h"
#include "engine/art/painters.h"

namespace Painters {

namespace {

const Shade kBars[] = {
    {0xffdf7a, 0xd98a16, 0.6f, 0xa45f08}, {0xff8a70, 0xc01a0c}, {0x7ac8ff, 0x0f5aa8}, {0x7dff6a, 0x1f9a12}};

// Dark shades have few steps, which show as stripes of changing hue: a fine grain hides them.
Image Roughen(Image image) {
  for (size_t i = 0; i < image.pixels.size(); ++i)
    if (i % 4 != 3)
      image.pixels[i] = uint8_t(std::clamp(image.pixels[i] + int(Mix(uint32_t(i)) % 3) - 1, 0, 255));
  return image;
}

Image PaintFrame(const Order& order) {
  Brush brush = order.Begin(90);
  const float height = order.size.height;  // a head stands in the left end
  const float left = order.kind == HeadFrame ? height / 2 : 10, right = order.kind == HeadFrame ? 14 : 10;
  brush.Box(brush.All(), {left, right, right, left})
      .Drop({0x000000, 0.65f}, 50, {0, 18})
      .Drop(0x120c09, 0, {}, 1);
  brush.Fill({0x33261e, 0x211712, 0.3f, 0x1b130f}).Border(0x7d5f3d, 2);
  brush.Sink({0x000000, 0.45f}, 60).Sink({0xffe8b4, 0.25f}, 0, {0, 1});
  brush.Box(brush.All(8), {left - 4, 6, 6, left - 4}).Border({0xaf8e58, 0.35f}, 1);
  return Roughen(order.kind == HeadFrame ? brush.Take() : brush.Take(64));
}

}  // namespace

Image PaintGround(const Order& order) {
  if (order.kind <= HeadFrame) return PaintFrame(order);
  const float height = order.size.height;
  Brush brush = order.Begin(order.kind == Tip ? 24 : 0);
  const Rect all = brush.All();
  switch (order.kind) {
    case Panel:
      brush.Box(all, 6)
          .Fill(Ink(0x0d0907, 0.45f))
          .Border({0x7d5f3d, 0.6f}, 1)
          .Sink({0x000000, 0.5f}, 10, {0, 2});
      return brush.Take(16);
    case Shadow:  // what lies on it may have panels of its own
      brush.Box(all, 6).Fill(Ink(0x0d0907, 0.35f));
      return brush.Take(16);
    case Row: brush.Box(all, 7).Fill(Ink(0xfff0d2, 0.04f)).Border(0x4d3a28, 1); return brush.Take(8);
    case RowChosen: brush.Box(all, 7).Fill(Ink(0xe5c685, 0.16f)).Border(0xffdc3b, 2); return brush.Take(9);
    case Strip: {  // fades at both ends; what lies below must not be read with the words on it
      const float fade = std::floor(std::min(all.width / 4, 96.f)), right = all.width - fade;
      auto paint = [&](float y, float high, Ink ink) {
        brush.Box({0, y, fade, high}).Fill({ink.Fade(0), ink, Shade::Right});
        brush.Box({fade, y, right - fade, high}).Fill(ink);
        brush.Box({right, y, fade, high}).Fill({ink, ink.Fade(0), Shade::Right});
      };
      paint(0, height, {0x0a0705, 0.85f});
      for (float y : {0.f, height - 1}) paint(y, 1, {0xaf8e58, 0.5f});
      return brush.Take();
    }
    case Pill:
      brush.Box(all, height / 2).Fill(Ink(0x0a0705, 0.7f)).Border(0x6b5136, 1);
      return brush.Take(height / 2);
    case Tip:
      brush.Box(all, 8).Drop({0x000000, 0.6f}, 20, {0, 4}).Fill({0x33261e, 0x1b130f}).Border(0x7d5f3d, 2);
      brush.Sink({0xffe8b4, 0.25f}, 0, {0, 1});
      return brush.Take(20);
    case Bubble:
      brush.Box(all, 10).Fill(Ink(0x0a0705, 0.9f)).Border({0xaf8e58, 0.7f}, 1);
      return brush.Take(14);
    case Dim: brush.Box(all).Fill(Ink(0x000000, 0.55f)); return brush.Take(1);
    default: return brush.Take();
  }
}

Image PaintMessage(const Order& order) {
  constexpr float kHeight = 76, kWords = 316;  // from the left
  Brush brush = order.Begin();
  const Rect box{0, (order.size.height - kHeight) / 2, order.size.width, kHeight};
  brush.Box(box, 10).Fill(Ink(0x0a0705, 0.85f)).Border({0xaf8e58, 0.7f}, 1);
  brush.Letters(order.words, {box.x + 16, box.y, kWords - 16, kHeight}, 26).Fill(0xedd9b2);
  return brush.Take();
}

Image PaintSelection(const Order& order) {
  Brush brush = order.Begin(16);
  if (order.size.width > 1.5f * order.size.height) {  // of a row, whose edge it covers
    brush.Box(brush.All(7), 7).Fill(Ink(0xffdc3b, 0.06f)).Border(0xffdc3b, 2);
    return brush.Take(18);
  }
  brush.Box(brush.All(), 11).Drop({0xffdc3b, 0.7f}, 14).Border(0xffdc3b, 3);
  return brush.Take(14);
}

Image PaintSeparator(const Order& order) {
  Brush brush = order.Begin();
  const float y = std::floor(order.size.height / 2);
  brush.Box({0, y, order.size.width, 1}).Fill({{0xaf8e58, 0}, 0xaf8e58, 0.5f, {0xaf8e58, 0}, Shade::Right});
  return brush.Take(0);
}

Image PaintBar(const Order& order) {
  Brush brush = order.Begin();
  const float half = order.size.height / 2;
  if (order.kind == BarGround) {
    brush.Box(brush.All(), half).Fill(0x0f0a08).Border(0x7d5f3d, 1).Sink(0x000000, 5, {0, 2});
  } else {
    brush.Box(brush.All(order.size.height > 10 ? 2 : 1), half).Fill(kBars[order.kind]);
    brush.Sink({0xffffff, 0.3f}, 0, {0, 1});
  }
  return brush.Take(half + 1, half - 0.5f);
}

Image PaintBall(const Order& order) {
  Brush brush = order.Begin(12);
  brush.Oval(brush.All())
      .Drop({0x000000, 0.6f}, 12, {0, 4})
      .Fill({0xe5c685, 0x6f4a1e, Shade::Out, {0.4f, 0.35f}});
  return brush.Take();
}

Image PaintStick(const Order& order) {
  Brush brush = order.Begin();
  const Ink gold = 0xe5c685;
  brush.Oval(brush.All()).Fill({gold.Fade(0.12f), gold.Fade(0.05f), 0.6f, gold.Fade(0), Shade::Glow});
  brush.Border(gold.Fade(0.4f), 2);
  return brush.Take();
}

}  // namespace Painters
