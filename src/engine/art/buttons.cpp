// Buttons, tabs and what else answers a touch.
#include "engine/art/painters.h"

namespace Painters {

namespace {

struct ButtonLook {
  Shade face;
  Ink border, below, shine, words;
};
const ButtonLook kButtons[] = {
    {{0xb9813a, 0x8a5420, 0.55f, 0x6f3f15}, 0xe0b463, 0x32190a, {0xfff0c8, 0.55f}, 0xf4f3f1},
    {{0x4f7b8c, 0x2f5566, 0.55f, 0x21404f}, 0x8fc0cf, 0x0e222b, {0xdcf5ff, 0.45f}, 0xf4f3f1},
    {{0x6a655e, 0x4d4944}, 0x8a857c, 0x1f1d1b, {0xffffff, 0.2f}, 0xb9b4aa},
    {{0x6f3f15, 0x8a5420}, 0xe0b463, {}, {}, 0xf4f3f1},
};

constexpr Ink kGoldLine = 0xe0b463, kGoldWords = 0xffe9b0;

}  // namespace

Image PaintButton(const Order& order) {
  const ButtonLook& look = kButtons[order.kind];
  Brush brush = order.Begin(2);
  brush.Box(brush.All(), 7).Drop(look.below, 0, {0, 2}).Fill(look.face).Border(look.border, 1);
  if (order.kind == Down)
    brush.Sink({0x000000, 0.5f}, 6, {0, 2});
  else
    brush.Sink(look.shine, 0, {0, 1});
  if (!order.words.empty()) {
    const float size = std::min(22.f, order.size.height * 0.5f);
    brush.Letters(order.words, brush.All(), size).Drop(0x3a1d05, 2, {0, 1}).Fill(look.words);
  }
  return brush.Take(10);
}

Image PaintTab(const Order& order) {
  const bool chosen = order.kind % 2 == 1;
  const int shape = order.kind - chosen;
  const Size size = order.size;
  const Shade face =
      chosen ? Shade(0x8a5420, 0xb9813a, Shade::Right) : Shade(0x2a1f18, 0x3a2b21, Shade::Right);
  Brush brush = order.Begin(8);
  if (shape == Pennant) {
    const float top = 20, bottom = size.height - top, tip = size.width - 24;
    brush.Polygon({{0, top}, {tip, top}, {size.width, size.height / 2}, {tip, bottom}, {0, bottom}});
  } else {
    const Rect body = shape == InsetTab ? Rect{0, 4, size.width - 14, size.height - 4} : brush.All();
    const float left = shape == Tab ? 9 : 0;
    brush.Box(body, {left, 9, 9, left});
  }
  brush.Drop({0x000000, 0.4f}, 8, {3, 3}).Fill(face);
  brush.Border(chosen ? kGoldLine : Ink(0x6b5136), 1);
  if (chosen) brush.Sink({0xfff0c8, 0.3f}, 0, {0, 1});
  return brush.Take(14);
}

Image PaintRoundButton(const Order& order) {
  const float side = std::min(order.size.width, order.size.height);
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2, side, side};
  Brush brush = order.Begin(6);
  brush.Oval(box).Drop({0x000000, 0.5f}, 6, {0, 2}).Fill({0x7a4a1f, 0x2a170b, Shade::Out, {0.5f, 0.3f}});
  brush.Border(kGoldLine, 2).Sink({0x000000, 0.7f}, 14);
  brush.Letters(order.words, box, side * (order.words.size() > 4 ? 0.3f : 0.42f));
  brush.Drop({0x000000, 0.6f}, 4, {0, 2}).Fill(kGoldWords);
  return brush.Take();
}

Image PaintClose(const Order& order) {
  const float side = std::min(order.size.width, order.size.height);
  Brush brush = order.Begin(10);
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2, side, side};
  brush.Oval(box).Drop({0x000000, 0.6f}, 8, {0, 2}).Fill({0xb9473a, 0x6f1a12, Shade::Out, {0.4f, 0.3f}});
  brush.Border(kGoldLine, 2);
  brush.Path("M17 17 L29 29 M29 17 L17 29", {46, 46}, box).Draw(0xfff4d0, side / 18);
  return brush.Take();
}

Image PaintCheckBox(const Order& order) {
  Brush brush = order.Begin();
  brush.Box(brush.All(1), 5).Fill(0x0f0a08).Border(0xaf8e58, 2);
  return brush.Take(8);
}

Image PaintTick(const Order& order) {
  Brush brush = order.Begin(4);
  brush.Path("M6 14 L11 19 L20 7", {26, 26}, brush.All());
  brush.Draw({0x000000, 0.6f}, order.size.width / 5).Draw(0x48eb00, order.size.width / 9);
  return brush.Take();
}

Image PaintSign(const Order& order) {
  struct Look {
    const char* path;
    Shade fill;
  };
  constexpr Shade kGold{0xffe9b0, 0xc9974a};
  static const Look kLooks[] = {
      {"M40 14 L60 14 L60 40 L86 40 L86 60 L60 60 L60 86 L40 86 L40 60 L14 60 L14 40 L40 40 Z", kGold},
      {"M14 40 L86 40 L86 60 L14 60 Z", kGold},
      {"M66 10 L80 22 L48 50 L80 78 L66 90 L20 50 Z", kGold},
      {"M34 10 L20 22 L52 50 L20 78 L34 90 L80 50 Z", kGold},
      {"M50 8 L86 50 L64 50 L64 92 L36 92 L36 50 L14 50 Z", {0xb6ff8a, 0x2f9a12}},
      {"M14 34 L28 22 L50 48 L72 22 L86 34 L50 78 Z", kGold},
      {"M50 6 L88 46 L66 46 L66 64 L34 64 L34 46 L12 46 Z M34 72 L66 72 L66 90 L34 90 Z",
       {0xb6ff8a, 0x2f9a12}},
      {"M18 44 L82 44 L82 92 L18 92 Z M28 44 L28 30 Q28 8 50 8 Q72 8 72 30 L72 44 L62 44 L62 31 Q62 18 50 18 "
       "Q38 18 38 "
       "31 L38 44 Z",
       {0xd9c7a0, 0x8d7a5c}},
      {"M32 34 Q32 12 52 12 Q74 12 74 32 Q74 46 60 52 L60 64 L44 64 L44 44 Q58 42 58 32 Q58 26 52 26 Q46 26 "
       "46 34 Z M44 "
       "74 L60 74 L60 90 L44 90 Z",
       kGold},
      {"M42 10 Q74 10 74 42 Q74 54 68 62 L90 82 L80 92 L60 70 Q52 74 42 74 Q10 74 10 42 Q10 10 42 10 Z M42 "
       "24 Q24 24 24 "
       "42 Q24 60 42 60 Q60 60 60 42 Q60 24 42 24 Z",
       kGold},
      {"M10 16 L90 16 L90 68 L50 68 L28 88 L32 68 L10 68 Z", kGold},
  };
  const Look& look = kLooks[order.kind];
  Brush brush = order.Begin(4);
  const float side = std::min(order.size.width, order.size.height);
  const Rect box{(order.size.width - side) / 2, (order.size.height - side) / 2, side, side};
  brush.Path(look.path, {100, 100}, box)
      .Drop({0x000000, 0.7f}, 4, {0, 1})
      .Draw(0x2b1a0c, side / 14)
      .Fill(look.fill);
  return brush.Take();
}

}  // namespace Painters
